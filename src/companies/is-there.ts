import { createFetch } from '@/platform/http';

const request = createFetch({ timeout: 10_000 });

/**
 * Whether the company service has this page. Without a service the address has no host, and the app's own page would
 * answer for any.
 */
export async function isThere(url: string): Promise<boolean> {
  if (!/^https?:/i.test(url)) return false;
  return request(url, { credentials: 'omit' }).then(
    ({ ok }) => ok,
    () => false,
  );
}
