import { Posts } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { getCurrentTeamId, getCurrentUser, getCurrentUserId } from '@/entities/base';
import { isArchivedChannel } from '@/entities/channels/helpers';
import { getAllChannels } from '@/entities/channels/selectors';
import { getConfig } from '@/entities/general/selectors';
import { canEditPost, isSystemMessage as isSystemPost, isWithinEditTime } from '@/entities/posts/helpers';
import { isUserBlocked } from '@/entities/preferences/helpers';
import { getMyPreferences } from '@/entities/preferences/selectors';
import { isGuest } from '@/entities/users/helpers';
import type { Config as ManagedConfig } from '@/platform/managedConfig/types';
import { getReactionRights } from '@/posts/reactions/rights';
import type { StoreState } from '@/store/state';

/** The `location` of lists that show a thread, where answering needs no option. */
export const THREAD = 'thread';

export type PostOptionsInputs = {
  post: PostRecord;
  /** Whether the opener allows it. */
  canDelete?: boolean;
  channelIsReadOnly?: boolean;
  hasBeenDeleted?: boolean;
  isSystemMessage?: boolean;
  managedConfig?: ManagedConfig;
  location?: string;
  handleReplyPost?: (postId: string) => void;
  handleMention?: () => void;
  /** The post is a bulletin or a comment on one. */
  isBulletin?: boolean;
};

export type PostOption =
  | 'reply'
  | 'mention'
  | 'directMessage'
  | 'copy'
  | 'copyLink'
  | 'edit'
  | 'delete'
  | 'block'
  | 'unblock'
  | 'markUnread'
  | 'report';

function mayEdit(state: StoreState, post: PostRecord): boolean {
  const config = getConfig(state);
  const teamId = getAllChannels(state)[post.channel_id]?.team_id || getCurrentTeamId(state);
  return (
    canEditPost(state, config, teamId, post.channel_id, getCurrentUserId(state), post) && isWithinEditTime(post, config)
  );
}

/** What can be done with a post, from top to bottom. */
export function getShownOptions(state: StoreState, inputs: PostOptionsInputs): PostOption[] {
  const {
    post,
    isBulletin = false,
    isSystemMessage = false,
    hasBeenDeleted = post.state === Posts.POST_DELETED,
  } = inputs;
  const channel = getAllChannels(state)[post.channel_id];
  const isWritable = channel !== undefined && !isArchivedChannel(channel) && !inputs.channelIsReadOnly;
  const isChat = !isBulletin && !isSystemMessage;
  const isSaid = !isSystemPost(post);
  const isOthers = isSaid && post.user_id !== getCurrentUserId(state);
  const isBlocked = isUserBlocked(post.user_id, getMyPreferences(state));
  // Guests have nothing to write in. What they wrote as members is still theirs.
  const mayReply = isWritable && !isGuest(getCurrentUser(state));
  const isCopyable = post.message !== '' && inputs.managedConfig?.copyAndPasteProtection !== 'true';

  const options: [PostOption, boolean][] = [
    ['reply', isChat && mayReply && inputs.location !== THREAD && inputs.handleReplyPost !== undefined],
    ['mention', isOthers && !isBulletin && inputs.handleMention !== undefined],
    ['directMessage', isOthers && !isBulletin],
    ['copy', isChat && isCopyable],
    ['copyLink', isChat],
    ['edit', isChat && isWritable && mayEdit(state, post)],
    ['delete', Boolean(inputs.canDelete) && isWritable && !hasBeenDeleted],
    [isBlocked ? 'unblock' : 'block', isOthers],
    ['markUnread', isSaid && !isBulletin],
    ['report', isOthers],
  ];
  return options.flatMap(([option, isShown]) => (isShown ? [option] : []));
}

/** Bulletins have votes instead. */
export const canReact = (state: StoreState, { post, isBulletin, isSystemMessage }: PostOptionsInputs): boolean =>
  !isBulletin && !isSystemMessage && getReactionRights(state, post).canAddReaction;
