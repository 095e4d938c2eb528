import { Client4 } from '@/client/client4';
import { createFetch } from '@/platform/http';
import { getConfig } from '@/platform/managedConfig';
import { getTimeout } from '@/shell/live/network';

const PING_TIMEOUT = 3000;

const ping = createFetch({ timeout: PING_TIMEOUT });

export type ConnectionState = { hasInternet: boolean; serverReachable: boolean };

/** Whether the server answers at all, whatever it says. */
export async function checkConnection(isConnected: boolean): Promise<ConnectionState> {
  if (!isConnected) return { hasInternet: false, serverReachable: false };
  const route = Client4.getBaseRoute();
  if (!route.startsWith('http')) return { hasInternet: true, serverReachable: false };
  const timeout = getTimeout(await getConfig().catch(() => ({})), PING_TIMEOUT);
  const serverReachable = await ping(`${route}/system/ping?time=${Date.now()}`, { timeout }).then(
    () => true,
    () => false,
  );
  return { hasInternet: true, serverReachable };
}
