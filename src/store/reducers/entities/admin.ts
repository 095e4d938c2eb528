import { combine, keyReducer } from '@/store/reducers/create';
import type { AdminState } from '@/store/state';

export const admin = combine<AdminState>({
  logs: keyReducer<AdminState['logs']>([], {}),
  audits: keyReducer<AdminState['audits']>({}, {}),
  config: keyReducer<AdminState['config']>({}, {}),
  environmentConfig: keyReducer<AdminState['environmentConfig']>({}, {}),
  complianceReports: keyReducer<AdminState['complianceReports']>({}, {}),
  clusterInfo: keyReducer<AdminState['clusterInfo']>([], {}),
  samlCertStatus: keyReducer<AdminState['samlCertStatus']>({}, {}),
  analytics: keyReducer<AdminState['analytics']>({}, {}),
  teamAnalytics: keyReducer<AdminState['teamAnalytics']>({}, {}),
  userAccessTokensByUser: keyReducer<AdminState['userAccessTokensByUser']>({}, {}),
  userAccessTokens: keyReducer<AdminState['userAccessTokens']>({}, {}),
  plugins: keyReducer<AdminState['plugins']>({}, {}),
  pluginStatuses: keyReducer<AdminState['pluginStatuses']>({}, {}),
  ldapGroups: keyReducer<AdminState['ldapGroups']>({}, {}),
  ldapGroupsCount: keyReducer<AdminState['ldapGroupsCount']>(null, {}),
});
