import { Files } from '@/client/constants/files';
import { latinise } from '@/common/latinise';
import { cleanUpUrlable as cleanUpChannelName } from '@/entities/channels/helpers';

const YOUTUBE_LINK =
  /https?:\/\/(?:(?:www|m)\.)?(?:youtube\.com\/(?:v\/|(?:embed\/)?watch(?:\/|[\s\S]*v=)|embed\/|user\/[^/]+\/u\/\d\/)|youtu\.be\/)/;

export const isYoutubeLink = (text: string): boolean => YOUTUBE_LINK.test(text.trim());

const YOUTUBE_IDS = [
  /youtube\.com\/watch\?\S*\bv=([\w-]{6,11})/,
  /youtube\.com\/embed\/([\w-]{6,11})/,
  /youtu\.be\/([\w-]{6,11})/,
];

export function getYouTubeVideoId(link: string): string {
  for (const pattern of YOUTUBE_IDS) {
    const id = pattern.exec(link)?.[1];
    if (id) return id;
  }
  return '';
}

const CODE_SPAN = /`[^`]*`/g;
// The last character is no punctuation mark that ends a sentence.
const LINK = /(?:^|\s|<br\/?>)((?:https?|ftp):\/\/[-\w+&@#/%?=()~|!:,.;’]*[-\w+&@#/%=~()|])/i;

/** Without what is written as "![words](address)". */
function removePictures(text: string): string {
  let kept = '';
  let from = 0;
  let start = text.indexOf('![');
  while (start >= 0) {
    const words = text.indexOf(']', start + 2);
    const end = text.indexOf(')', words + 1);
    if (words < 0 || end < 0) break;
    const isPicture = text.charAt(words + 1) === '(';
    if (isPicture) {
      kept += text.slice(from, start);
      from = end + 1;
    }
    start = text.indexOf('![', isPicture ? from : words);
  }
  return kept + text.slice(from);
}

/** The link that a message's preview shows. Code and pictures have none. */
export const extractFirstLink = (text: string): string =>
  LINK.exec(removePictures(text.replace(CODE_SPAN, '')))?.[1] ?? '';

const IMAGE_ENDING = new RegExp(`[.=](?:${Files.IMAGE_TYPES.join('|')})$`);

export const isImageLink = (link: string): boolean => IMAGE_ENDING.test(link.replace(/\?[\s\S]*$/, ''));

/** Writes the scheme in small letters. */
export const normalizeProtocol = (url: string): string => url.replace(/^[^:]*:/, (scheme) => scheme.toLowerCase());

const SCHEME_SIGN = /[a-z0-9+.-]/i;

/** The first scheme anywhere in the text. It is read back from its colon: an address without one can be long. */
export function getScheme(url: string): string | null {
  for (let colon = url.indexOf(':'); colon >= 0; colon = url.indexOf(':', colon + 1)) {
    let start = colon;
    while (start > 0 && SCHEME_SIGN.test(url.charAt(start - 1))) start -= 1;
    if (start < colon) return url.slice(start, colon);
  }
  return null;
}

export const isValidUrl = (url = ''): boolean => /^https?:\/\//i.test(url);

/** The address without blanks and without slashes at either end. */
export const stripTrailingSlashes = (url = ''): string =>
  url
    .replace(/ /g, '')
    .replace(/^\/+/, '')
    .replace(/([^/])\/+$/, '$1');

/** A name for addresses made of a display name. Letters of other scripts are left out. */
export const cleanUpUrlable = (name: string): string => cleanUpChannelName(latinise(name));
