import type { PostRecord } from '@/client/records';
import { AppConfig } from '@/config';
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

export type Embed = 'video' | 'picture' | 'attachments' | 'page';

type Contents = {
  post: PostRecord;
  /** The first link of the message. */
  link: string;
  /** Where it leads, when it is a short one. */
  location?: string;
  hasPreview: boolean;
  hasAttachments: boolean;
  showLinkPreviews: boolean;
};

/** What a message shows below its words, the first that can be had; at most one of them. */
export function getEmbeds(contents: Contents): Embed[] {
  const { post, link, location = link, hasPreview, hasAttachments } = contents;
  const embeds: Embed[] = [];
  // Without pictures of them, videos are pages like others.
  if (isYoutubeLink(location) && AppConfig.VideoThumbnailHost) return ['video'];
  if (!hasPreview && (isPictureLink(post, location) || isPictureLink(post, link))) embeds.push('picture');
  if (hasAttachments) embeds.push('attachments');
  // What the server has looked at and found nothing about need not be asked for.
  else if (link && contents.showLinkPreviews && (hasPreview || !post.metadata)) embeds.push('page');
  return embeds;
}
