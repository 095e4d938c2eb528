import { PlatformError } from '../common';
import { toViewUrl, upload } from '../files';
import { createFetch, Form } from '../http';
import type { Answer } from '../http/types';
import type { SharePayload } from './types';

const send = createFetch({ timeout: 10_000 });

const headersOf = ({ token }: SharePayload) => ({
  Authorization: `Bearer ${token}`,
  'X-Requested-With': 'XMLHttpRequest',
});

async function read(answer: Answer): Promise<object> {
  const body: unknown = await answer.json().catch(() => null);
  if (answer.ok) return Object(body);
  // The server words it for the person.
  const { message } = Object(body);
  throw new PlatformError('status', typeof message === 'string' ? message : '');
}

async function uploadFiles(payload: SharePayload, signal: AbortSignal): Promise<string[]> {
  if (payload.files.length === 0) return [];
  const form = new Form();
  form.append('channel_id', payload.channelId);
  for (const { fullPath, filename, mimeType } of payload.files) {
    form.append('files', { uri: await toViewUrl(fullPath), name: filename, type: mimeType });
  }
  const transfer = upload({ url: `${payload.url}/api/v4/files`, method: 'post', headers: headersOf(payload), form });
  signal.addEventListener('abort', () => void transfer.cancel());
  const { file_infos: infos = [] } = Object(await read(await transfer.promise));
  return Array.from<{ id: string }, string>(infos, ({ id }) => id);
}

/**
 * Uploads the files and creates the post with them, unless that is given up before. The server takes a second post with
 * the same pending id for the first.
 */
export async function postShared(payload: SharePayload, pendingId: string, signal: AbortSignal): Promise<void> {
  const post = {
    channel_id: payload.channelId,
    user_id: payload.currentUserId,
    message: payload.value,
    file_ids: await uploadFiles(payload, signal),
    pending_post_id: pendingId,
    create_at: 0,
  };
  if (signal.aborted) throw new PlatformError('cancelled');
  const headers = headersOf(payload);
  await read(await send(`${payload.url}/api/v4/posts`, { method: 'post', headers, body: JSON.stringify(post) }));
}
