import { postForm } from './form';
import { FormParts } from './multipart';
import { sendText } from './send';
import type { Fetch } from './types';

export function createFetch(defaults: { timeout: number }): Fetch {
  return async (url, { body, timeout = defaults.timeout, ...options } = {}) => {
    if (body instanceof FormParts) return postForm({ ...options, url, timeout, form: body });
    return sendText(url, { ...options, timeout, body: typeof body === 'string' ? body : undefined });
  };
}
