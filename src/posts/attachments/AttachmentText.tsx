import { MarkdownView } from '@/markdown/view/MarkdownView';
import type { PostPartProps } from '@/posts/parts/PostParts';

export type AttachmentTextProps = Pick<
  PostPartProps,
  'post' | 'theme' | 'styles' | 'onHashtagPress' | 'onPermalinkPress'
> & { value: string };

/** A text of an attachment, written as messages are. */
export function AttachmentText({ value, post, styles, onHashtagPress, onPermalinkPress }: AttachmentTextProps) {
  return (
    <MarkdownView
      baseTextStyle={styles.messageStyle}
      blockStyles={styles.blockStyles}
      textStyles={styles.textStyles}
      imagesMetadata={post.metadata?.images}
      onHashtagPress={onHashtagPress}
      onPermalinkPress={onPermalinkPress}
      value={value}
    />
  );
}
