import type { ChannelRecord, Dict, PostRecord } from '@/client/records';
import { isRecord } from '@/platform/common';
import type { CombinedUserActivityPost, UserActivity } from '@/posts/notices/user-activity';

// The props of a post come from the server and from integrations, so their members are looked at before they are used.

const texts = (value: unknown): string[] =>
  Array.isArray(value) ? value.filter((entry): entry is string => typeof entry === 'string') : [];

export type AddMemberPrompt = {
  postId: string;
  /** At each position the same user in both lists. */
  userIds: string[];
  usernames: string[];
  noGroupsUsernames: string[];
};

export function readAddMemberPrompt(props: PostRecord['props']): AddMemberPrompt {
  const prompt = isRecord(props?.add_channel_member) ? props.add_channel_member : {};
  return {
    postId: typeof prompt.post_id === 'string' ? prompt.post_id : '',
    userIds: texts(prompt.not_in_channel_user_ids ?? prompt.user_ids),
    usernames: texts(prompt.not_in_channel_usernames ?? prompt.usernames),
    noGroupsUsernames: texts(prompt.not_in_groups_usernames),
  };
}

const isCombined = (post: PostRecord): post is CombinedUserActivityPost => 'user_activity_posts' in post;

export const readUserActivity = (post: PostRecord): UserActivity | null =>
  isCombined(post) ? post.props.user_activity : null;

/** What the attachments of an integration say, each in its short form if it has one. */
export const readAttachmentTexts = (props: PostRecord['props']): string[] => {
  const attachments: unknown[] = Array.isArray(props?.attachments) ? props.attachments : [];
  return attachments.filter(isRecord).flatMap(({ fallback, pretext, title, text }) => {
    const short = texts([fallback]).filter(Boolean);
    return short.length ? short : texts([pretext, title, text]).filter(Boolean);
  });
};

type ChannelMentions = Dict<Pick<ChannelRecord, 'display_name'>>;

const isMentions = (value: unknown): value is ChannelMentions =>
  isRecord(value) && Object.values(value).every((entry) => isRecord(entry) && typeof entry.display_name === 'string');

/** The channels that a message names, for people who have not loaded them. */
export const readChannelMentions = (props: PostRecord['props']): ChannelMentions | undefined =>
  isMentions(props?.channel_mentions) ? props.channel_mentions : undefined;
