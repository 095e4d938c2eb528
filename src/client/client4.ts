import { adminOperations } from '@/client/rest/admin';
import { channelOperations } from '@/client/rest/channels';
import { emojiOperations } from '@/client/rest/emoji';
import { integrationOperations } from '@/client/rest/integrations';
import { postOperations } from '@/client/rest/posts';
import { RestCore } from '@/client/rest/rest-core';
import { socialOperations } from '@/client/rest/social';
import { systemOperations } from '@/client/rest/system';
import { teamOperations } from '@/client/rest/teams';
import { userOperations } from '@/client/rest/users';

/** A client of its own; the app uses the one below. */
export function createClient() {
  const rest = new RestCore();
  return Object.assign(rest, {
    ...userOperations(rest),
    ...teamOperations(rest),
    ...channelOperations(rest),
    ...postOperations(rest),
    ...systemOperations(rest),
    ...integrationOperations(rest),
    ...emojiOperations(rest),
    ...socialOperations(rest),
    ...adminOperations(rest),
  });
}

/** The app's one client. Each operation is named after its route and can be passed on and called by itself. */
export const Client4 = createClient();
