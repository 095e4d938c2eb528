import type { ReactElement } from 'react';
import { MarkdownView } from '@/markdown/view/MarkdownView';
import type { PostPartProps } from '@/posts/parts/PostParts';
import { readAttachmentTexts } from '@/posts/row/post-props';

export type PostAdditionalContentProps = PostPartProps & {
  /** Given when the message is only the address of the picture or video: the address and the time, to stand in for it. */
  fallback?: ReactElement | null;
  /** Given with `fallback`, to stand on the picture. */
  time?: ReactElement | null;
};

/** What a message brings along by its links and integrations. So far these show as words. */
export function PostAdditionalContent({ post, styles, fallback }: PostAdditionalContentProps) {
  const texts = post.message ? [] : readAttachmentTexts(post.props);
  return (
    <>
      {fallback}
      {texts.length > 0 && (
        <MarkdownView baseTextStyle={styles.messageStyle} textStyles={styles.textStyles} value={texts.join('\n')} />
      )}
    </>
  );
}
