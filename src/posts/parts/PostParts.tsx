import { createElement, type ReactElement, type ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { PostRecord } from '@/client/records';
import type { Theme } from '@/entities/preferences/theme';
import { FileAttachmentList } from '@/posts/files/FileAttachmentList';
import { isOnlyMediaLink, mayHaveEmbeds } from '@/posts/parts/embeds';
import { PostAdditionalContent } from '@/posts/parts/PostAdditionalContent';
import type { MessageStyles } from '@/posts/row/message-styles';

/** What each part of a post is given. */
export type PostPartProps = {
  post: PostRecord;
  /** In a chat, on the card of a bulletin, or in a comment on one. */
  place: 'row' | 'card' | 'comment';
  theme: Theme;
  /** Of the post's own words, for parts that have words too. */
  styles: MessageStyles;
  /** What texts need round them where pictures reach to the edges of their bubble. */
  inset?: StyleProp<ViewStyle>;
  /** The card stands above its comments, where the parts take presses of their own. */
  isOpen?: boolean;
  isReplyPost?: boolean;
  isFailed?: boolean;
  /** Opens what can be done with the post. */
  onHold?: () => void;
  onHashtagPress?: (hashtag: string) => void;
  onPermalinkPress?: (postId: string, teamName: string) => void;
};

type PostPartsProps = PostPartProps & {
  /** What the post says. Left out when that is only the address of a picture or video that shows. */
  words?: ReactElement | null;
  /** Stands under the post, or on its pictures. */
  time?: ReactElement | null;
};

/** A post from its words down to its time. A plain message mounts nothing but these two. */
export function PostParts({ words, time, ...part }: PostPartsProps) {
  const { post, inset } = part;
  const hasFiles = Boolean(post.file_ids?.length);
  const timeHere = hasFiles ? null : time;
  return (
    <>
      {isOnlyMediaLink(post) ? (
        <PostAdditionalContent {...part} time={timeHere} fallback={inBox(inset, words, timeHere)} />
      ) : (
        <>
          {inset && words ? inBox(inset, words) : words}
          {mayHaveEmbeds(post) && <PostAdditionalContent {...part} />}
          {timeHere}
        </>
      )}
      {hasFiles && <FileAttachmentList {...part} time={time} />}
    </>
  );
}

const inBox = (style: StyleProp<ViewStyle>, ...children: ReactNode[]) => createElement(View, { style }, ...children);
