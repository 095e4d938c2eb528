import { buildQueryString } from '@/common/query';

/** A name or an id as one part of a path, so that none of its characters can lead to another route. */
export function segment(part: string | number): string {
  return encodeURIComponent(part).replace(/%(?:40|3A|2B|24|26|2C|3D)/g, decodeURIComponent);
}

function originOf(url: string): string | null {
  try {
    return new URL(url).origin;
  } catch {
    return null;
  }
}

/** The addresses of the server and of the company service. */
export class Routes {
  url = '';
  readonly urlVersion = '/api/v4';
  companyFrontendUrl = '';
  companyBackendUrl = '';

  getUrl = () => this.url;
  setUrl = (url: string) => {
    this.url = url;
  };
  getUrlVersion = () => this.urlVersion;
  setCompanyFrontendUrl = (url: string) => {
    this.companyFrontendUrl = url;
  };
  setCompanyBackendUrl = (url: string) => {
    this.companyBackendUrl = url;
  };

  getAbsoluteUrl = <T extends string | null | undefined>(url: T): T | string =>
    url?.startsWith('/') ? `${this.url}${url}` : url;

  /** Whether an address lies on the server's own host, to which alone the session may go. */
  isServerUrl = (url: string): boolean => {
    const origin = originOf(this.url);
    return origin !== null && originOf(url) === origin;
  };

  getBaseRoute = () => `${this.url}${this.urlVersion}`;
  getCompanyFrontendRoute = () => this.companyFrontendUrl;
  getCompanyBackendRoute = () => this.companyBackendUrl;
  getPluginAppsRoute = () => `${this.url}/plugins`;
  getOAuthRoute = () => `${this.url}/oauth`;

  getUsersRoute = () => `${this.getBaseRoute()}/users`;
  getUserRoute = (userId: string) => `${this.getUsersRoute()}/${segment(userId)}`;
  getPreferencesRoute = (userId: string) => `${this.getUserRoute(userId)}/preferences`;

  getTeamsRoute = () => `${this.getBaseRoute()}/teams`;
  getTeamRoute = (teamId: string) => `${this.getTeamsRoute()}/${segment(teamId)}`;
  getTeamSchemeRoute = (teamId: string) => `${this.getTeamRoute(teamId)}/scheme`;
  getTeamNameRoute = (name: string) => `${this.getTeamsRoute()}/name/${segment(name)}`;
  getTeamMembersRoute = (teamId: string) => `${this.getTeamRoute(teamId)}/members`;
  getTeamMemberRoute = (teamId: string, userId: string) => `${this.getTeamMembersRoute(teamId)}/${segment(userId)}`;

  getChannelsRoute = () => `${this.getBaseRoute()}/channels`;
  getChannelRoute = (channelId: string) => `${this.getChannelsRoute()}/${segment(channelId)}`;
  getChannelMembersRoute = (channelId: string) => `${this.getChannelRoute(channelId)}/members`;
  getChannelMemberRoute = (channelId: string, userId: string) =>
    `${this.getChannelMembersRoute(channelId)}/${segment(userId)}`;
  getChannelSchemeRoute = (channelId: string) => `${this.getChannelRoute(channelId)}/scheme`;

  getPostsRoute = () => `${this.getBaseRoute()}/posts`;
  getPostRoute = (postId: string) => `${this.getPostsRoute()}/${segment(postId)}`;
  getReactionsRoute = () => `${this.getBaseRoute()}/reactions`;

  getFilesRoute = () => `${this.getBaseRoute()}/files`;
  getFileRoute = (fileId: string) => `${this.getFilesRoute()}/${segment(fileId)}`;
  getFileUrl = (fileId: string, query?: string | number) => withQuery(this.getFileRoute(fileId), query);
  getFileThumbnailUrl = (fileId: string, query?: string | number) =>
    withQuery(`${this.getFileRoute(fileId)}/thumbnail`, query);
  getFilePreviewUrl = (fileId: string, query?: string | number) =>
    withQuery(`${this.getFileRoute(fileId)}/preview`, query);

  getCommandsRoute = () => `${this.getBaseRoute()}/commands`;
  getIncomingHooksRoute = () => `${this.getBaseRoute()}/hooks/incoming`;
  getIncomingHookRoute = (hookId: string) => `${this.getIncomingHooksRoute()}/${segment(hookId)}`;
  getOutgoingHooksRoute = () => `${this.getBaseRoute()}/hooks/outgoing`;
  getOutgoingHookRoute = (hookId: string) => `${this.getOutgoingHooksRoute()}/${segment(hookId)}`;
  getOAuthAppsRoute = () => `${this.getBaseRoute()}/oauth/apps`;
  getOAuthAppRoute = (appId: string) => `${this.getOAuthAppsRoute()}/${segment(appId)}`;

  getEmojisRoute = () => `${this.getBaseRoute()}/emoji`;
  getEmojiRoute = (emojiId: string) => `${this.getEmojisRoute()}/${segment(emojiId)}`;
  getStickersRoute = () => `${this.getBaseRoute()}/stickers`;
  getStickerRoute = (stickerId: string) => `${this.getStickersRoute()}/${segment(stickerId)}`;
  getStickerPackRoute = (packId: string) => `${this.getBaseRoute()}/sticker_packs/${segment(packId)}`;
  getAvatarRoute = () => `${this.getBaseRoute()}/avatars`;
  getAvatarImageRoute = (avatarId: string) => `${this.getAvatarRoute()}/${segment(avatarId)}`;

  getBrandRoute = () => `${this.getBaseRoute()}/brand`;
  getBrandImageUrl = (timestamp: number) => `${this.getBrandRoute()}/image?t=${timestamp}`;
  getDataRetentionRoute = () => `${this.getBaseRoute()}/data_retention`;
  getJobsRoute = () => `${this.getBaseRoute()}/jobs`;
  getPluginsRoute = () => `${this.getBaseRoute()}/plugins`;
  getPluginRoute = (pluginId: string) => `${this.getPluginsRoute()}/${segment(pluginId)}`;
  getPluginsMarketplaceRoute = () => `${this.getPluginsRoute()}/marketplace`;
  getRolesRoute = () => `${this.getBaseRoute()}/roles`;
  getTimezonesRoute = () => `${this.getBaseRoute()}/system/timezones`;
  getSchemesRoute = () => `${this.getBaseRoute()}/schemes`;
  getRedirectLocationRoute = () => `${this.getBaseRoute()}/redirect_location`;
  getBotsRoute = () => `${this.getBaseRoute()}/bots`;
  getBotRoute = (botUserId: string) => `${this.getBotsRoute()}/${segment(botUserId)}`;
}

function withQuery(url: string, query: string | number | undefined): string {
  return query ? `${url}?${query}` : url;
}

/** Pictures change their address when they change, so that no cache shows the old one. */
export function withUpdateTime(url: string, updatedAt: number | undefined): string {
  return updatedAt ? url + buildQueryString({ _: updatedAt }) : url;
}
