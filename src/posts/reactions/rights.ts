import { Permissions } from '@/client/constants/permissions';
import type { PostRecord } from '@/client/records';
import { isArchivedChannel } from '@/entities/channels/helpers';
import { getAllChannels, isChannelReadOnlyById } from '@/entities/channels/selectors';
import { hasNewPermissions } from '@/entities/general/selectors';
import { getReactionsForPosts } from '@/entities/posts/selectors';
import { haveIChannelPermission } from '@/entities/roles/selectors';
import type { StoreState } from '@/store/state';

/** With so many reactions a post offers no further emoji. Those that it has can still be joined. */
const MAX_ALLOWED_REACTIONS = 40;

const ALL = { canAddReaction: true, canRemoveReaction: true, canAddMoreReactions: true };
const NONE = { canAddReaction: false, canRemoveReaction: false, canAddMoreReactions: false };

export function getReactionRights(state: StoreState, post: PostRecord | undefined): typeof ALL {
  const channel = getAllChannels(state)[post?.channel_id ?? ''];
  if (!post || !channel || isArchivedChannel(channel) || isChannelReadOnlyById(state, channel.id)) return NONE;
  if (!hasNewPermissions(state)) return ALL;
  const place = { team: channel.team_id, channel: channel.id };
  const count = Object.keys(getReactionsForPosts(state)[post.id] ?? {}).length;
  return {
    canAddReaction: haveIChannelPermission(state, { ...place, permission: Permissions.ADD_REACTION }),
    canRemoveReaction: haveIChannelPermission(state, { ...place, permission: Permissions.REMOVE_REACTION }),
    canAddMoreReactions: count < MAX_ALLOWED_REACTIONS,
  };
}
