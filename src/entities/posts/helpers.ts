import { General } from '@/client/constants/general';
import { Permissions } from '@/client/constants/permissions';
import { POST_TYPES, Posts } from '@/client/constants/posts';
import { Preferences } from '@/client/constants/preferences';
import type { ClientConfig, Dict, PostRecord, PreferenceRecord, UserRecord } from '@/client/records';
import { getPreferenceKey } from '@/common/preference-key';
import { hasNewPermissions } from '@/entities/general/selectors';
import { haveIChannelPermission } from '@/entities/roles/selectors';
import { isRecord } from '@/platform/common';
import { comparePosts, isPostPendingOrFailed } from '@/store/reducers/entities/posts/compare';
import type { StoreState } from '@/store/state';

export { comparePosts, isPostPendingOrFailed };

type MaybePost = PostRecord | null | undefined;

const ignoredTypes: ReadonlySet<string> = new Set(Posts.IGNORE_POST_TYPES);
const userActivityTypes: ReadonlySet<string> = new Set(Posts.USER_ACTIVITY_POST_TYPES);
const joinLeaveTypes: ReadonlySet<string> = new Set([
  ...Posts.USER_ACTIVITY_POST_TYPES,
  POST_TYPES.JOIN_LEAVE,
  POST_TYPES.ADD_REMOVE,
  POST_TYPES.COMBINED_USER_ACTIVITY,
]);
const reportReasons: ReadonlySet<string> = new Set(Posts.REPORT_REASONS);

// --- Kinds of posts ----------------------------------------------------------

export const isSystemMessage = (post: Pick<PostRecord, 'type'>): boolean =>
  Boolean(post.type?.startsWith(Posts.SYSTEM_MESSAGE_PREFIX));
export const isMeMessage = (post: PostRecord): boolean => post.type === POST_TYPES.ME;
export const isFromWebhook = (post: PostRecord): boolean => Boolean(post.props?.from_webhook);
/** Whether the post is only shown for now: a hint of the server, or the mark left by a deleted post. */
export const isPostEphemeral = (post: PostRecord): boolean =>
  post.type === POST_TYPES.EPHEMERAL ||
  post.type === POST_TYPES.EPHEMERAL_ADD_TO_CHANNEL ||
  post.state === Posts.POST_DELETED;
export const shouldIgnorePost = (post: PostRecord): boolean => ignoredTypes.has(post.type);
export const isUserActivityPost = (type: string): boolean => userActivityTypes.has(type);
export const fromAutoResponder = (post: PostRecord): boolean => post.type === Posts.SYSTEM_AUTO_RESPONDER;
/** A post that is still being sent is named after its author. */
export const isPendingPost = (postId: string, userId: string): boolean => postId.startsWith(userId);
export const isPostOwner = (userId: string, post: PostRecord): boolean => post.user_id === userId;
export const isEdited = (post: PostRecord): boolean => post.edit_at > 0;
export const isPostFlagged = (postId: string, myPreferences: Dict<PreferenceRecord>): boolean =>
  getPreferenceKey(Preferences.CATEGORY_FLAGGED_POST, postId) in myPreferences;

export const getLastCreateAt = (posts: readonly PostRecord[]): number =>
  posts.reduce((latest, { create_at }) => Math.max(latest, create_at), 0);

export const getReportReasons = (): readonly string[] => Posts.REPORT_REASONS;
export const isValidReportReason = (reason: string): boolean => reportReasons.has(reason);

// --- Join and leave messages -------------------------------------------------

function concernsUser(props: unknown, username: string): boolean {
  if (!isRecord(props) || !username) return false;
  const { user_activity_posts: grouped } = props;
  return (
    (Array.isArray(grouped) && grouped.some((post) => isRecord(post) && concernsUser(post.props, username))) ||
    [props.username, props.addedUsername, props.removedUsername].includes(username)
  );
}

/** Whether to hide a post that tells who came and went. What concerns the user always shows. */
export const shouldFilterJoinLeavePost = (post: PostRecord, showJoinLeave: boolean, currentUsername: string): boolean =>
  !showJoinLeave && joinLeaveTypes.has(post.type) && !concernsUser(post.props, currentUsername);

// --- Replies that notify -----------------------------------------------------

type CommentMention = {
  post: PostRecord;
  currentUser: UserRecord;
  threadRepliedToByCurrentUser: boolean;
  rootPost: MaybePost;
};

export function isPostCommentMention(mention: CommentMention): boolean {
  const { post, currentUser, threadRepliedToByCurrentUser, rootPost } = mention;
  if (post.user_id === currentUser.id && !isFromWebhook(post)) return false;
  const isOwnThread = rootPost?.user_id === currentUser.id;
  const setting = currentUser.notify_props?.comments;
  if (setting === Preferences.COMMENTS_ANY) return isOwnThread || threadRepliedToByCurrentUser;
  return setting === Preferences.COMMENTS_ROOT && isOwnThread;
}

// --- Rights ------------------------------------------------------------------

/** A limit that is no number, or -1, never runs out. */
export function isWithinEditTime(post: PostRecord, config: ClientConfig): boolean {
  const seconds = Number.parseInt(config.PostEditTimeLimit ?? '', 10);
  return Number.isNaN(seconds) || seconds === -1 || post.create_at + seconds * 1000 > Date.now();
}

export function canEditPost(
  state: StoreState,
  config: ClientConfig,
  teamId: string,
  channelId: string,
  userId: string,
  post: MaybePost,
): boolean {
  if (!post || isSystemMessage(post)) return false;
  const isOwner = isPostOwner(userId, post);
  if (hasNewPermissions(state)) {
    const may = (permission: string) => haveIChannelPermission(state, { team: teamId, channel: channelId, permission });
    const isAllowed = may(Permissions.EDIT_POST) && (isOwner || may(Permissions.EDIT_OTHERS_POSTS));
    return isAllowed && isWithinEditTime(post, config);
  }
  if (!isOwner || config.AllowEditPost === General.ALLOW_EDIT_POST_NEVER) return false;
  return config.AllowEditPost !== General.ALLOW_EDIT_POST_TIME_LIMIT || isWithinEditTime(post, config);
}

export function canDeletePost(
  state: StoreState,
  config: ClientConfig,
  teamId: string,
  channelId: string,
  userId: string,
  post: MaybePost,
  isAdmin: boolean,
  isSystemAdmin: boolean,
): boolean {
  if (!post) return false;
  const isOwner = isPostOwner(userId, post);
  if (hasNewPermissions(state)) {
    const may = (permission: string) => haveIChannelPermission(state, { team: teamId, channel: channelId, permission });
    return may(Permissions.DELETE_POST) && (isOwner || may(Permissions.DELETE_OTHERS_POSTS));
  }
  switch (config.RestrictPostDelete) {
    case General.PERMISSIONS_ALL:
      return isOwner || isAdmin;
    case General.PERMISSIONS_TEAM_ADMIN:
      return isAdmin;
    case General.PERMISSIONS_SYSTEM_ADMIN:
      return isSystemAdmin;
    default:
      return false;
  }
}
