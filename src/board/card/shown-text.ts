import type { PostRecord } from '@/client/records';
import { cutText } from '@/common/cut-text';
import { isOnlyMediaLink, isPictureLink } from '@/posts/parts/embeds';
import { extractFirstLink, isYoutubeLink } from '@/ui/links/urls';

/** So much of a message shows in a list. */
const MAX_LENGTH = 160;

export type ShownText = {
  text: string;
  isCut: boolean;
  /** Drawn as it was typed, behind files and previews; otherwise with its links and other marks, before them. */
  isPlain: boolean;
};

/** What a card shows of the message of its bulletin. */
export function getShownText(post: PostRecord, isWhole: boolean): ShownText {
  const { message, file_ids } = post;
  const isPlain = !file_ids && !message.includes('https') && !isOnlyMediaLink(post);
  const isCut = !isWhole && message.length > MAX_LENGTH;
  const text = isCut ? cutText(message, MAX_LENGTH) : message;
  return { text, isCut, isPlain };
}

/** The link that a card tells more of: the first one of the title, else of the message. Pictures and videos show. */
export function getPreviewedLink(post: PostRecord): string {
  const hasLink = (text: string) =>
    text.includes('http') && !isPictureLink(post, text) && !isPictureLink(post, post.message) && !isYoutubeLink(text);
  return [post.title ?? '', post.message].filter(hasLink).map(extractFirstLink).find(Boolean) ?? '';
}
