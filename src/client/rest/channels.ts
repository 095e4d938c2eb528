import type {
  ChannelMembership,
  ChannelNotifyProps,
  ChannelRecord,
  ChannelStats,
  JoinableChannels,
  StatusOk,
} from '@/client/records';
import type { RestCore } from '@/client/rest/rest-core';
import { segment } from '@/client/rest/routes';
import { buildQueryString } from '@/common/query';
import { type FilePart, Form } from '@/platform/http';

const CREATED_MEMBERS = ['type', 'name', 'display_name', 'team_id', 'purpose', 'header'] as const;

const recordOperations = (rest: RestCore) => ({
  createChannel: (channel: Partial<ChannelRecord>, image?: FilePart | null, password?: string) => {
    const form = new Form();
    if (image) form.append('image', image);
    for (const name of CREATED_MEMBERS) {
      const value = channel[name];
      if (value) form.append(name, value);
    }
    if (password) form.append('password', password);
    return rest.postForm<ChannelRecord>(rest.getChannelsRoute(), form);
  },
  createDirectChannel: (userIds: string[]) => rest.post<ChannelRecord>(`${rest.getChannelsRoute()}/direct`, userIds),
  createGroupChannel: (userIds: string[]) => rest.post<ChannelRecord>(`${rest.getChannelsRoute()}/group`, userIds),
  updateChannel: (channel: ChannelRecord) => rest.put<ChannelRecord>(rest.getChannelRoute(channel.id), channel),
  patchChannel: (channelId: string, patch: Partial<ChannelRecord> & { password?: string }) =>
    rest.put<ChannelRecord>(`${rest.getChannelRoute(channelId)}/patch`, patch),
  updateChannelPrivacy: (channelId: string, privacy: string) =>
    rest.put<ChannelRecord>(`${rest.getChannelRoute(channelId)}/privacy`, { privacy }),
  convertChannelToPrivate: (channelId: string) =>
    rest.post<ChannelRecord>(`${rest.getChannelRoute(channelId)}/convert`),
  deleteChannel: (channelId: string) => rest.delete<StatusOk>(rest.getChannelRoute(channelId)),
  updateChannelScheme: (channelId: string, schemeId: string) =>
    rest.put<StatusOk>(rest.getChannelSchemeRoute(channelId), { scheme_id: schemeId }),
  setChannelAvatar: (channelId: string, image: FilePart) => {
    const form = new Form();
    form.append('image', image);
    return rest.postForm<StatusOk>(`${rest.getChannelRoute(channelId)}/image`, form);
  },
  /** The picture's own name makes the address another one when there is a new picture. */
  getChannelImageUrl: (channelId: string, picture = '') =>
    `${rest.getChannelRoute(channelId)}/image${picture ? `?_=${encodeURIComponent(picture)}` : ''}`,

  getChannel: (channelId: string) => rest.get<ChannelRecord>(rest.getChannelRoute(channelId)),
  getChannelByName: (teamId: string, channelName: string, includeDeleted = false) =>
    rest.get<ChannelRecord>(
      `${rest.getTeamRoute(teamId)}/channels/name/${segment(channelName)}?include_deleted=${includeDeleted}`,
    ),
  getChannelByNameAndTeamName: (teamName: string, channelName: string, includeDeleted = false) =>
    rest.get<ChannelRecord>(
      `${rest.getTeamNameRoute(teamName)}/channels/name/${segment(channelName)}?include_deleted=${includeDeleted}`,
    ),
  /** With the total count the answer is a record that holds the page. */
  getAllChannels: (
    page = 0,
    perPage = 60,
    notAssociatedToGroup = '',
    excludeDefaultChannels = false,
    includeTotalCount = false,
  ) => {
    const query = buildQueryString({
      page,
      per_page: perPage,
      not_associated_to_group: notAssociatedToGroup,
      exclude_default_channels: excludeDefaultChannels,
      include_total_count: includeTotalCount,
    });
    return rest.get<ChannelRecord[] | { channels: ChannelRecord[]; total_count: number }>(
      rest.getChannelsRoute() + query,
    );
  },
  getChannels: (teamId: string, page = 0, perPage = 60) =>
    rest.get<ChannelRecord[]>(`${rest.getTeamRoute(teamId)}/channels${buildQueryString({ page, per_page: perPage })}`),
  getArchivedChannels: (teamId: string, page = 0, perPage = 60) =>
    rest.get<ChannelRecord[]>(
      `${rest.getTeamRoute(teamId)}/channels/deleted${buildQueryString({ page, per_page: perPage })}`,
    ),
  getMyChannels: (teamId: string) =>
    rest.get<ChannelRecord[]>(`${rest.getUserRoute('me')}/teams/${segment(teamId)}/channels`),
  getJoinableChannels: (teamId: string) =>
    rest.get<JoinableChannels>(`${rest.getUserRoute('me')}/teams/${segment(teamId)}/channels/joinable`),
  getChannelStats: (channelId: string) => rest.get<ChannelStats>(`${rest.getChannelRoute(channelId)}/stats`),
  getChannelTimezones: (channelId: string) => rest.get<string[]>(`${rest.getChannelRoute(channelId)}/timezones`),
  viewMyChannel: (channelId: string, prevChannelId = '') =>
    rest.post<StatusOk>(`${rest.getChannelsRoute()}/members/me/view`, {
      channel_id: channelId,
      prev_channel_id: prevChannelId,
    }),
});

const memberOperations = (rest: RestCore) => ({
  getMyChannelMember: (channelId: string) => rest.get<ChannelMembership>(rest.getChannelMemberRoute(channelId, 'me')),
  getMyChannelMembers: (teamId: string) =>
    rest.get<ChannelMembership[]>(`${rest.getUserRoute('me')}/teams/${segment(teamId)}/channels/members`),
  getChannelMembers: (channelId: string, page = 0, perPage = 60) =>
    rest.get<ChannelMembership[]>(
      rest.getChannelMembersRoute(channelId) + buildQueryString({ page, per_page: perPage }),
    ),
  getChannelMember: (channelId: string, userId: string) =>
    rest.get<ChannelMembership>(rest.getChannelMemberRoute(channelId, userId)),
  getChannelMembersByIds: (channelId: string, userIds: string[]) =>
    rest.post<ChannelMembership[]>(`${rest.getChannelMembersRoute(channelId)}/ids`, userIds),
  addToChannel: (userId: string, channelId: string, postRootId = '', password = '') =>
    rest.post<ChannelMembership>(rest.getChannelMembersRoute(channelId), {
      user_id: userId,
      channel_id: channelId,
      post_root_id: postRootId,
      password,
    }),
  removeFromChannel: (userId: string, channelId: string) =>
    rest.delete<StatusOk>(rest.getChannelMemberRoute(channelId, userId)),
  updateChannelMemberRoles: (channelId: string, userId: string, roles: string) =>
    rest.put<StatusOk>(`${rest.getChannelMemberRoute(channelId, userId)}/roles`, { roles }),
  updateChannelMemberSchemeRoles: (channelId: string, userId: string, isSchemeUser: boolean, isSchemeAdmin: boolean) =>
    rest.put<StatusOk>(`${rest.getChannelMemberRoute(channelId, userId)}/schemeRoles`, {
      scheme_user: isSchemeUser,
      scheme_admin: isSchemeAdmin,
    }),
  updateChannelNotifyProps: (props: ChannelNotifyProps & { channel_id: string; user_id: string }) =>
    rest.put<StatusOk>(`${rest.getChannelMemberRoute(props.channel_id, props.user_id)}/notify_props`, props),
});

const searchOperations = (rest: RestCore) => ({
  autocompleteChannels: (teamId: string, name: string) =>
    rest.get<ChannelRecord[]>(`${rest.getTeamRoute(teamId)}/channels/autocomplete${buildQueryString({ name })}`),
  autocompleteChannelsForSearch: (teamId: string, name: string) =>
    rest.get<ChannelRecord[]>(`${rest.getTeamRoute(teamId)}/channels/search_autocomplete${buildQueryString({ name })}`),
  searchChannels: (teamId: string, term: string) =>
    rest.post<ChannelRecord[]>(`${rest.getTeamRoute(teamId)}/channels/search`, { term }),
  searchArchivedChannels: (teamId: string, term: string) =>
    rest.post<ChannelRecord[]>(`${rest.getTeamRoute(teamId)}/channels/search_archived`, { term }),
  searchAllChannels: (
    term: string,
    notAssociatedToGroup = '',
    excludeDefaultChannels = false,
    page?: number,
    perPage?: number,
  ) =>
    rest.post<ChannelRecord[]>(`${rest.getChannelsRoute()}/search`, {
      term,
      not_associated_to_group: notAssociatedToGroup,
      exclude_default_channels: excludeDefaultChannels,
      page,
      per_page: perPage,
    }),
  searchGroupChannels: (term: string) =>
    rest.post<ChannelRecord[]>(`${rest.getChannelsRoute()}/group/search`, { term }),
});

export const channelOperations = (rest: RestCore) => ({
  ...recordOperations(rest),
  ...memberOperations(rest),
  ...searchOperations(rest),
});
