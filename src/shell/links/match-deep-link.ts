import { DeepLinkTypes } from '@/client/constants/navigation';
import { escapeRegex } from '@/common/patterns';

export type DeepLink =
  | { type: typeof DeepLinkTypes.CHANNEL; teamName: string; channelName: string }
  | { type: typeof DeepLinkTypes.PERMALINK; teamName: string; postId: string };

export const removeProtocol = (url = ''): string => url.replace(/^(?:\w+:)?\/\//, '');

/** A link to a channel or a post on the user's own server, which the app opens itself. */
export function matchDeepLink(link: string, serverUrl?: string | null, siteUrl?: string | null): DeepLink | null {
  const base = serverUrl || siteUrl;
  if (!link || !base) return null;
  const url = link.includes(base) ? link : base + link;
  const team = `${escapeRegex(removeProtocol(base))}/([^/]+)`;

  const [, channelTeam, channelName] = new RegExp(`${team}/channels/(\\S+)`).exec(url) ?? [];
  if (channelTeam && channelName) return { type: DeepLinkTypes.CHANNEL, teamName: channelTeam, channelName };

  const [, postTeam, postId] = new RegExp(`${team}/pl/(\\w+)`).exec(url) ?? [];
  if (postTeam && postId) return { type: DeepLinkTypes.PERMALINK, teamName: postTeam, postId };

  return null;
}
