import { AdminTypes } from '@/client/action-types/admin';
import { UserTypes } from '@/client/action-types/users';
import type { Dict } from '@/client/records';
import { combine, each, keyReducer, type With } from '@/store/reducers/create';
import { userAccessTokens, userAccessTokensByUser } from '@/store/reducers/entities/access-tokens';
import { convertAnalyticsRowsToStats } from '@/store/reducers/entities/analytics';
import { ldapGroups, ldapGroupsCount } from '@/store/reducers/entities/ldap-groups';
import { pluginStatuses, plugins } from '@/store/reducers/entities/plugins';
import { put, putAll } from '@/store/reducers/maps';
import { assign, merge } from '@/store/reducers/records';
import type { AdminState, AnalyticsStats, AuditRecord, ComplianceReport } from '@/store/state';

/** A value that is kept as the server sent it last. */
function latest<T>(type: string, initial: T) {
  return keyReducer<T>(initial, {
    [type]: (_: T, { data }: With<{ data: T }>) => data,
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  });
}

const asRecord = (value: unknown): object => (typeof value === 'object' && value ? value : {});

/** The server's configuration, in which a plug-in's switch stands three levels deep. */
function switchPlugin(config: Dict<unknown>, { type, data: id }: With<{ data: string }>): Dict<unknown> {
  const settings = { PluginStates: undefined, ...asRecord(config.PluginSettings) };
  const states = { ...asRecord(settings.PluginStates), [id]: { Enable: type === AdminTypes.ENABLED_PLUGIN } };
  return { ...config, PluginSettings: { ...settings, PluginStates: states } };
}

export const admin = combine<AdminState>({
  logs: latest<unknown[]>(AdminTypes.RECEIVED_LOGS, []),
  audits: keyReducer<Dict<AuditRecord>>(
    {},
    {
      [AdminTypes.RECEIVED_AUDITS]: (state, { data }) => putAll(state, data, (audit) => audit.id),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  config: keyReducer<Dict<unknown>>(
    {},
    {
      [AdminTypes.RECEIVED_CONFIG]: (_, { data }) => data,
      ...each<Dict<unknown>>([AdminTypes.ENABLED_PLUGIN, AdminTypes.DISABLED_PLUGIN], switchPlugin),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  environmentConfig: latest<Dict<unknown>>(AdminTypes.RECEIVED_ENVIRONMENT_CONFIG, {}),
  complianceReports: keyReducer<Dict<ComplianceReport>>(
    {},
    {
      [AdminTypes.RECEIVED_COMPLIANCE_REPORTS]: (state, { data }) => putAll(state, data, (report) => report.id),
      [AdminTypes.RECEIVED_COMPLIANCE_REPORT]: (state, { data }) => put(state, data.id, data),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  clusterInfo: latest<unknown[]>(AdminTypes.RECEIVED_CLUSTER_STATUS, []),
  samlCertStatus: latest<Dict<unknown>>(AdminTypes.RECEIVED_SAML_CERT_STATUS, {}),
  analytics: keyReducer<AnalyticsStats>(
    {},
    {
      [AdminTypes.RECEIVED_SYSTEM_ANALYTICS]: (state, { data, name }) =>
        assign(state, convertAnalyticsRowsToStats(data, name)),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  teamAnalytics: keyReducer<Dict<AnalyticsStats>>(
    {},
    {
      [AdminTypes.RECEIVED_TEAM_ANALYTICS]: (state, { teamId, data, name }) =>
        merge(state, teamId, convertAnalyticsRowsToStats(data, name)),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  userAccessTokensByUser,
  userAccessTokens,
  plugins,
  pluginStatuses,
  ldapGroups,
  ldapGroupsCount,
});
