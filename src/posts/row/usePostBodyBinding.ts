import { shallowEqual, useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import { Posts } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { canManageChannelMembers, getAllChannels, getCurrentChannelStats } from '@/entities/channels/selectors';
import { isPostEphemeral, isSystemMessage } from '@/entities/posts/helpers';
import type { StoreState } from '@/store/state';

/** A message that has been on its way for so long counts as failed, although it may still arrive. */
const PENDING_TIME = 20_000;

export function getSendingState(post: PostRecord, now: number): 'sent' | 'pending' | 'failed' {
  if (post.failed) return 'failed';
  if (!post.pending_post_id || post.id !== post.pending_post_id) return 'sent';
  return now - post.create_at > PENDING_TIME ? 'failed' : 'pending';
}

const isOpenOrPrivate = (state: StoreState, channelId: string): boolean => {
  const type = getAllChannels(state)[channelId]?.type;
  return type === General.OPEN_CHANNEL || type === General.PRIVATE_CHANNEL;
};

/** What the body of a post needs of the store. */
export const usePostBodyBinding = (post: PostRecord) =>
  useSelector((state: StoreState) => {
    return {
      isSystem: isSystemMessage(post),
      hasBeenDeleted: post.state === Posts.POST_DELETED,
      sending: getSendingState(post, Date.now()),
      isPostAddChannelMember:
        isPostEphemeral(post) &&
        Boolean(post.props?.add_channel_member) &&
        isOpenOrPrivate(state, post.channel_id) &&
        canManageChannelMembers(state),
      lastPostSeenCount: getCurrentChannelStats(state)?.last_post_seen_count ?? 0,
      deviceHeight: state.device.dimension.deviceHeight,
    };
  }, shallowEqual);
