import type { BotRecord, Dict, RoleRecord, StatusOk, UserRecord } from '@/client/records';
import type { RestCore } from '@/client/rest/rest-core';
import { segment } from '@/client/rest/routes';
import { buildQueryString } from '@/common/query';
import { type FilePart, Form } from '@/platform/http';

/** What the app hands on without looking into it. */
type Settings = Dict<unknown>;

const formOf = (name: string, file: FilePart) => {
  const form = new Form();
  form.append(name, file);
  return form;
};

const paged = (page: number, perPage: number) => buildQueryString({ page, per_page: perPage });

const roleOperations = (rest: RestCore) => {
  const getRoleRoute = (roleId: string) => `${rest.getRolesRoute()}/${segment(roleId)}`;
  const getSchemeRoute = (schemeId: string) => `${rest.getSchemesRoute()}/${segment(schemeId)}`;

  return {
    getRole: (roleId: string) => rest.get<RoleRecord>(getRoleRoute(roleId)),
    getRoleByName: (roleName: string) => rest.get<RoleRecord>(`${rest.getRolesRoute()}/name/${segment(roleName)}`),
    getRolesByNames: (rolesNames: string[]) => rest.post<RoleRecord[]>(`${rest.getRolesRoute()}/names`, rolesNames),
    patchRole: (roleId: string, rolePatch: Partial<RoleRecord>) =>
      rest.put<RoleRecord>(`${getRoleRoute(roleId)}/patch`, rolePatch),

    getSchemes: (scope = '', page = 0, perPage = 60) =>
      rest.get<Settings[]>(rest.getSchemesRoute() + buildQueryString({ scope, page, per_page: perPage })),
    createScheme: (scheme: Settings) => rest.post<Settings>(rest.getSchemesRoute(), scheme),
    getScheme: (schemeId: string) => rest.get<Settings>(getSchemeRoute(schemeId)),
    deleteScheme: (schemeId: string) => rest.delete<StatusOk>(getSchemeRoute(schemeId)),
    patchScheme: (schemeId: string, schemePatch: Settings) =>
      rest.put<Settings>(`${getSchemeRoute(schemeId)}/patch`, schemePatch),
    getSchemeTeams: (schemeId: string, page = 0, perPage = 60) =>
      rest.get<Settings[]>(`${getSchemeRoute(schemeId)}/teams${paged(page, perPage)}`),
    getSchemeChannels: (schemeId: string, page = 0, perPage = 60) =>
      rest.get<Settings[]>(`${getSchemeRoute(schemeId)}/channels${paged(page, perPage)}`),
  };
};

const botOperations = (rest: RestCore) => ({
  createBot: (bot: Partial<BotRecord>) => rest.post<BotRecord>(rest.getBotsRoute(), bot),
  patchBot: (botUserId: string, botPatch: Partial<BotRecord>) =>
    rest.put<BotRecord>(rest.getBotRoute(botUserId), botPatch),
  getBot: (botUserId: string) => rest.get<BotRecord>(rest.getBotRoute(botUserId)),
  getBots: (page = 0, perPage = 60) => rest.get<BotRecord[]>(rest.getBotsRoute() + paged(page, perPage)),
  getBotsIncludeDeleted: (page = 0, perPage = 60) =>
    rest.get<BotRecord[]>(rest.getBotsRoute() + buildQueryString({ include_deleted: true, page, per_page: perPage })),
  getBotsOrphaned: (page = 0, perPage = 60) =>
    rest.get<BotRecord[]>(rest.getBotsRoute() + buildQueryString({ only_orphaned: true, page, per_page: perPage })),
  disableBot: (botUserId: string) => rest.post<BotRecord>(`${rest.getBotRoute(botUserId)}/disable`),
  enableBot: (botUserId: string) => rest.post<BotRecord>(`${rest.getBotRoute(botUserId)}/enable`),
  assignBot: (botUserId: string, newOwnerId: string) =>
    rest.post<BotRecord>(`${rest.getBotRoute(botUserId)}/assign/${segment(newOwnerId)}`),
});

const groupOperations = (rest: RestCore) => {
  const getGroupsRoute = () => `${rest.getBaseRoute()}/groups`;
  const getGroupRoute = (groupId: string) => `${getGroupsRoute()}/${segment(groupId)}`;
  const getSyncableRoute = (groupId: string, syncableId: string, syncableType: string) =>
    `${getGroupRoute(groupId)}/${segment(`${syncableType}s`)}/${segment(syncableId)}/link`;
  const found = (q: string, page: number, perPage: number) => ({
    page,
    per_page: perPage,
    q,
    include_member_count: true,
  });
  const minusGroupMembers = (route: string, groupIds: string[], page: number, perPage: number) => {
    // The list keeps its commas as they are.
    const ids = groupIds.map(encodeURIComponent).join(',');
    return rest.get<{ users: UserRecord[]; total_count: number }>(
      `${route}/members_minus_group_members?group_ids=${ids}&page=${page}&per_page=${perPage}`,
    );
  };

  return {
    getGroup: (groupId: string) => rest.get<Settings>(getGroupRoute(groupId)),
    getGroupMembers: (groupId: string, page = 0, perPage = 60) =>
      rest.get<Settings>(`${getGroupRoute(groupId)}/members${paged(page, perPage)}`),
    linkGroupSyncable: (groupId: string, syncableId: string, syncableType: string, patch: Settings) =>
      rest.post<Settings>(getSyncableRoute(groupId, syncableId, syncableType), patch),
    unlinkGroupSyncable: (groupId: string, syncableId: string, syncableType: string) =>
      rest.delete<StatusOk>(getSyncableRoute(groupId, syncableId, syncableType)),
    getGroupSyncables: (groupId: string, syncableType: string) =>
      rest.get<Settings[]>(`${getGroupRoute(groupId)}/${segment(`${syncableType}s`)}`),
    getGroupsNotAssociatedToTeam: (teamId: string, q = '', page = 0, perPage = 60) =>
      rest.get<Settings[]>(
        getGroupsRoute() + buildQueryString({ not_associated_to_team: teamId, ...found(q, page, perPage) }),
      ),
    getGroupsNotAssociatedToChannel: (channelId: string, q = '', page = 0, perPage = 60) =>
      rest.get<Settings[]>(
        getGroupsRoute() + buildQueryString({ not_associated_to_channel: channelId, ...found(q, page, perPage) }),
      ),
    getGroupsAssociatedToTeam: (teamId: string, q = '', page = 0, perPage = 60) =>
      rest.get<Settings>(`${rest.getTeamRoute(teamId)}/groups${buildQueryString(found(q, page, perPage))}`),
    getGroupsAssociatedToChannel: (channelId: string, q = '', page = 0, perPage = 60) =>
      rest.get<Settings>(`${rest.getChannelRoute(channelId)}/groups${buildQueryString(found(q, page, perPage))}`),
    getAllGroupsAssociatedToTeam: (teamId: string) =>
      rest.get<Settings>(`${rest.getTeamRoute(teamId)}/groups?paginate=false`),
    getAllGroupsAssociatedToChannel: (channelId: string) =>
      rest.get<Settings>(`${rest.getChannelRoute(channelId)}/groups?paginate=false`),
    teamMembersMinusGroupMembers: (teamId: string, groupIds: string[], page: number, perPage: number) =>
      minusGroupMembers(rest.getTeamRoute(teamId), groupIds, page, perPage),
    channelMembersMinusGroupMembers: (channelId: string, groupIds: string[], page: number, perPage: number) =>
      minusGroupMembers(rest.getChannelRoute(channelId), groupIds, page, perPage),
  };
};

const pluginOperations = (rest: RestCore) => ({
  uploadPlugin: (file: FilePart, force = false) => {
    const form = new Form();
    if (force) form.append('force', 'true');
    form.append('plugin', file);
    return rest.postForm<Settings>(rest.getPluginsRoute(), form);
  },
  installPluginFromUrl: (pluginDownloadUrl: string, force = false) =>
    rest.post<Settings>(
      `${rest.getPluginsRoute()}/install_from_url${buildQueryString({ plugin_download_url: pluginDownloadUrl, force })}`,
    ),
  getPlugins: () => rest.get<Settings>(rest.getPluginsRoute()),
  getMarketplacePlugins: (filter = '') =>
    rest.get<Settings[]>(rest.getPluginsMarketplaceRoute() + buildQueryString({ filter })),
  installMarketplacePlugin: (id: string, version: string) =>
    rest.post<Settings>(rest.getPluginsMarketplaceRoute(), { id, version }),
  getPluginStatuses: () => rest.get<Settings[]>(`${rest.getPluginsRoute()}/statuses`),
  removePlugin: (pluginId: string) => rest.delete<StatusOk>(rest.getPluginRoute(pluginId)),
  getWebappPlugins: () => rest.get<Settings[]>(`${rest.getPluginsRoute()}/webapp`),
  enablePlugin: (pluginId: string) => rest.post<StatusOk>(`${rest.getPluginRoute(pluginId)}/enable`),
  disablePlugin: (pluginId: string) => rest.post<StatusOk>(`${rest.getPluginRoute(pluginId)}/disable`),
});

const directoryOperations = (rest: RestCore) => {
  const getLdapRoute = () => `${rest.getBaseRoute()}/ldap`;
  const getLdapLinkRoute = (key: string) => `${getLdapRoute()}/groups/${segment(key)}/link`;
  const getCertificateRoute = (kind: string) => `${rest.getBaseRoute()}/saml/certificate/${kind}`;
  const uploadCertificate = (kind: string, file: FilePart) =>
    rest.postForm<StatusOk>(getCertificateRoute(kind), formOf('certificate', file));

  return {
    testLdap: () => rest.post<StatusOk>(`${getLdapRoute()}/test`),
    syncLdap: () => rest.post<StatusOk>(`${getLdapRoute()}/sync`),
    getLdapGroups: (page = 0, perPage = 60, options: Dict<string | number | boolean> = {}) =>
      rest.get<Settings>(`${getLdapRoute()}/groups${buildQueryString({ page, per_page: perPage, ...options })}`),
    linkLdapGroup: (key: string) => rest.post<Settings>(getLdapLinkRoute(key)),
    unlinkLdapGroup: (key: string) => rest.delete<StatusOk>(getLdapLinkRoute(key)),

    getSamlCertificateStatus: () => rest.get<Settings>(getCertificateRoute('status')),
    uploadPublicSamlCertificate: (file: FilePart) => uploadCertificate('public', file),
    uploadPrivateSamlCertificate: (file: FilePart) => uploadCertificate('private', file),
    uploadIdpSamlCertificate: (file: FilePart) => uploadCertificate('idp', file),
    deletePublicSamlCertificate: () => rest.delete<StatusOk>(getCertificateRoute('public')),
    deletePrivateSamlCertificate: () => rest.delete<StatusOk>(getCertificateRoute('private')),
    deleteIdpSamlCertificate: () => rest.delete<StatusOk>(getCertificateRoute('idp')),
  };
};

const maintenanceOperations = (rest: RestCore) => {
  const base = () => rest.getBaseRoute();
  const getJobRoute = (jobId: string) => `${rest.getJobsRoute()}/${segment(jobId)}`;
  const getReportsRoute = () => `${base()}/compliance/reports`;

  return {
    getJob: (jobId: string) => rest.get<Settings>(getJobRoute(jobId)),
    getJobs: (page = 0, perPage = 60) => rest.get<Settings[]>(rest.getJobsRoute() + paged(page, perPage)),
    getJobsByType: (type: string, page = 0, perPage = 60) =>
      rest.get<Settings[]>(`${rest.getJobsRoute()}/type/${segment(type)}${paged(page, perPage)}`),
    createJob: (job: Settings) => rest.post<Settings>(rest.getJobsRoute(), job),
    cancelJob: (jobId: string) => rest.post<StatusOk>(`${getJobRoute(jobId)}/cancel`),
    getLogs: (page = 0, logsPerPage = 10000) =>
      rest.get<string[]>(`${base()}/logs${buildQueryString({ page, logs_per_page: logsPerPage })}`),
    getAudits: (page = 0, perPage = 60) => rest.get<Settings[]>(`${base()}/audits${paged(page, perPage)}`),

    getConfig: () => rest.get<Settings>(`${base()}/config`),
    updateConfig: (config: Settings) => rest.put<Settings>(`${base()}/config`, config),
    reloadConfig: () => rest.post<StatusOk>(`${base()}/config/reload`),
    getEnvironmentConfig: () => rest.get<Settings>(`${base()}/config/environment`),
    testEmail: (config: Settings) => rest.post<StatusOk>(`${base()}/email/test`, config),
    testSiteURL: (siteUrl: string) => rest.post<StatusOk>(`${base()}/site_url/test`, { site_url: siteUrl }),
    testS3Connection: (config: Settings) => rest.post<StatusOk>(`${base()}/file/s3_test`, config),
    invalidateCaches: () => rest.post<StatusOk>(`${base()}/caches/invalidate`),
    recycleDatabase: () => rest.post<StatusOk>(`${base()}/database/recycle`),
    getClusterStatus: () => rest.get<Settings[]>(`${base()}/cluster/status`),
    testElasticsearch: (config: Settings) => rest.post<StatusOk>(`${base()}/elasticsearch/test`, config),
    purgeElasticsearchIndexes: () => rest.post<StatusOk>(`${base()}/elasticsearch/purge_indexes`),
    getAnalytics: (name = 'standard', teamId = '') =>
      rest.get<{ name: string; value: number }[]>(
        `${base()}/analytics/old${buildQueryString({ name, team_id: teamId })}`,
      ),

    createComplianceReport: (job: Settings) => rest.post<Settings>(getReportsRoute(), job),
    getComplianceReport: (reportId: string) => rest.get<Settings>(`${getReportsRoute()}/${segment(reportId)}`),
    getComplianceReports: (page = 0, perPage = 60) => rest.get<Settings[]>(getReportsRoute() + paged(page, perPage)),
    uploadBrandImage: (image: FilePart) =>
      rest.postForm<StatusOk>(`${rest.getBrandRoute()}/image`, formOf('image', image)),
    deleteBrandImage: () => rest.delete<StatusOk>(`${rest.getBrandRoute()}/image`),
  };
};

export const adminOperations = (rest: RestCore) => ({
  ...roleOperations(rest),
  ...botOperations(rest),
  ...groupOperations(rest),
  ...pluginOperations(rest),
  ...directoryOperations(rest),
  ...maintenanceOperations(rest),
});
