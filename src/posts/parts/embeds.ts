import type { PostRecord } from '@/client/records';
import { isPostEphemeral, isSystemMessage } from '@/entities/posts/helpers';
import { extractFirstLink, isImageLink, isYoutubeLink } from '@/ui/links/urls';

const mayHaveLinks = (post: PostRecord): boolean =>
  post.message.includes('://') && (!isSystemMessage(post) || isPostEphemeral(post));

/** Whether there may be more to show than words and files. Sure of plain messages only, and quick. */
export const mayHaveEmbeds = (post: PostRecord): boolean =>
  mayHaveLinks(post) || (Boolean(post.props?.attachments) && !isSystemMessage(post));

/** The server knows the sizes of what it has found to be a picture, whatever its address looks like. */
export const isPictureLink = ({ metadata }: PostRecord, link: string): boolean =>
  isImageLink(link) || Object.hasOwn(metadata?.images ?? {}, link);

/** Whether a message says nothing but the address of a picture or video, which then speaks for itself. */
export function isOnlyMediaLink(post: PostRecord): boolean {
  if (!mayHaveLinks(post)) return false;
  const text = post.message.trim();
  return !/\s/.test(text) && extractFirstLink(text) === text && (isYoutubeLink(text) || isPictureLink(post, text));
}
