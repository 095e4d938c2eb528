import { useState } from 'react';
import { shallowEqual, useSelector } from 'react-redux';
import type { AuthorInfo } from '@/board/Affiliation';
import { General } from '@/client/constants/general';
import { Posts } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { getCurrentCompanyTeamId } from '@/entities/base';
import { isDirectChannel, isGroupChannel, isTeamBoard } from '@/entities/channels/helpers';
import { getChannel, getChannelOrTopic } from '@/entities/channels/selectors';
import { getOccupations } from '@/entities/employment/selectors';
import { getPost, makeGetCommentCountForPost } from '@/entities/posts/selectors';
import { isUserBlocked } from '@/entities/preferences/helpers';
import { getMyPreferences, getTeammateNameDisplaySetting } from '@/entities/preferences/selectors';
import { displayUsername, getOccupationName, isVerifiedUser } from '@/entities/users/helpers';
import { getUser } from '@/entities/users/selectors';
import type { StoreState } from '@/store/state';

/** The author of a post as the header of a bulletin or comment names them. */
export function readAuthor(state: StoreState, { user_id }: PostRecord): AuthorInfo & { displayName: string } {
  const user = getUser(state, user_id);
  return {
    displayName: displayUsername(user, getTeammateNameDisplaySetting(state)),
    isVerifiedUser: isVerifiedUser(user),
    userTeamName: user?.props?.team_name ?? '',
    userTeamId: user?.props?.team_id ?? '',
    occupationName: getOccupationName(user, getOccupations(state)) ?? '',
  };
}

/** What a card needs of the store; null for a post that is not there. */
export function useBulletinPostBinding({ postId = '', post: given }: { postId?: string; post?: PostRecord }) {
  const [getCommentCount] = useState(makeGetCommentCountForPost);
  return useSelector((state: StoreState) => {
    const post = given ?? getPost(state, postId);
    if (!post) return null;
    const channel = getChannelOrTopic(state, post.channel_id);
    const isConversation = channel && (isDirectChannel(channel) || isGroupChannel(channel));
    const conversation = isConversation ? getChannel(state, channel.id) : undefined;
    return {
      ...readAuthor(state, post),
      post,
      hasBeenDeleted: post.state === Posts.POST_DELETED,
      isBlocked: isUserBlocked(post.user_id, getMyPreferences(state)),
      topicName: (conversation ?? channel)?.display_name ?? '',
      isChat: channel !== undefined && channel.type !== General.BB_CHANNEL,
      /** A private conversation has no picture but those of its people. */
      topicUserId: conversation && (conversation.teammate_id ?? post.user_id),
      isCompanyChannel: isTeamBoard(channel, getCurrentCompanyTeamId(state)),
      // Until the thread is loaded the store has few of its comments, or none.
      commentCount: Math.max(post.reply_count, getCommentCount(state, { post })),
    };
  }, shallowEqual);
}

export type BulletinPostBinding = NonNullable<ReturnType<typeof useBulletinPostBinding>>;
