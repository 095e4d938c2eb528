import { combine } from '@/store/reducers/create';
import { admin } from '@/store/reducers/entities/admin';
import { alerts } from '@/store/reducers/entities/alerts';
import { avatars } from '@/store/reducers/entities/avatars';
import { bots } from '@/store/reducers/entities/bots';
import { channels } from '@/store/reducers/entities/channels';
import { emojis } from '@/store/reducers/entities/emojis';
import { employmentInfo } from '@/store/reducers/entities/employment-info';
import { files } from '@/store/reducers/entities/files';
import { general } from '@/store/reducers/entities/general';
import { gifs } from '@/store/reducers/entities/gifs';
import { groups } from '@/store/reducers/entities/groups';
import { integrations } from '@/store/reducers/entities/integrations';
import { jobs } from '@/store/reducers/entities/jobs';
import { notifications } from '@/store/reducers/entities/notifications';
import { posts } from '@/store/reducers/entities/posts';
import { completePosts } from '@/store/reducers/entities/posts/complete';
import { preferences } from '@/store/reducers/entities/preferences';
import { roles } from '@/store/reducers/entities/roles';
import { schemes } from '@/store/reducers/entities/schemes';
import { search } from '@/store/reducers/entities/search';
import { stickers } from '@/store/reducers/entities/stickers';
import { teams } from '@/store/reducers/entities/teams';
import { typing } from '@/store/reducers/entities/typing';
import { users } from '@/store/reducers/entities/users';
import type { EntitiesState, PartialState } from '@/store/state';

const slices = combine<EntitiesState, NonNullable<PartialState['entities']>>({
  general,
  users,
  teams,
  channels,
  posts,
  files,
  preferences,
  typing,
  integrations,
  emojis,
  gifs,
  admin,
  alerts,
  jobs,
  search,
  roles,
  schemes,
  groups,
  bots,
  stickers,
  avatars,
  notifications,
  employmentInfo,
});

/** Posts are completed before any slice takes something of them, so that a faulty one harms no other. */
export const entities: typeof slices = (state, action) => slices(state, completePosts(action));
