import { Client4 } from '@/client/client4';
import { createFetch } from '@/platform/http';
import { getConfig } from '@/platform/managedConfig';

const PING_TIMEOUT = 3000;
const VPN_TIMEOUT_SECONDS = 30;

const ping = createFetch({ timeout: PING_TIMEOUT });

export type ConnectionState = { hasInternet: boolean; serverReachable: boolean };

/** A device behind a VPN may first have to open it. */
async function getPingTimeout(): Promise<number> {
  const config = await getConfig().catch(() => null);
  if (config?.useVPN !== 'true') return PING_TIMEOUT;
  return (Number.parseInt(config.timeoutVPN ?? '', 10) || VPN_TIMEOUT_SECONDS) * 1000;
}

/** Whether the server answers at all, whatever it says. */
export async function checkConnection(isConnected: boolean): Promise<ConnectionState> {
  if (!isConnected) return { hasInternet: false, serverReachable: false };
  const route = Client4.getBaseRoute();
  if (!route.startsWith('http')) return { hasInternet: true, serverReachable: false };
  const timeout = await getPingTimeout();
  const serverReachable = await ping(`${route}/system/ping?time=${Date.now()}`, { timeout }).then(
    () => true,
    () => false,
  );
  return { hasInternet: true, serverReachable };
}
