import type { ClientConfig, DataRetentionPolicy, StatusOk } from '@/client/records';
import { ClientError } from '@/client/rest/client-error';
import type { RestCore } from '@/client/rest/rest-core';
import { buildQueryString } from '@/common/query';

export const systemOperations = (rest: RestCore) => ({
  ping: () => rest.get<{ status: string }>(`${rest.getBaseRoute()}/system/ping?time=${Date.now()}`),
  /** Refused without a request while the server does not ask for the app's errors. */
  logClientError: async (message: string, level = 'ERROR') => {
    const url = `${rest.getBaseRoute()}/logs`;
    if (!rest.enableLogging) throw new ClientError(rest.url, { message: 'Logging disabled.', url });
    return rest.post<StatusOk>(url, { message, level });
  },
  getClientConfigOld: () => rest.get<ClientConfig>(`${rest.getBaseRoute()}/config/client?format=old`),
  getTimezones: () => rest.get<string[]>(rest.getTimezonesRoute()),
  getDataRetentionPolicy: () => rest.get<DataRetentionPolicy>(`${rest.getDataRetentionRoute()}/policy`),
  getTranslations: (url: string) => rest.get<Record<string, string>>(url),
  webrtcToken: () => rest.get<unknown>(`${rest.getBaseRoute()}/webrtc/token`),
  getWebSocketUrl: () => `${rest.getBaseRoute()}/websocket`,
  /** Where a short link leads; nothing for an empty one. */
  getRedirectLocation: async (url: string) =>
    url ? rest.get<{ location: string }>(rest.getRedirectLocationRoute() + buildQueryString({ url })) : undefined,
});
