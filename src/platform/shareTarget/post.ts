import { PlatformError } from '../common';
import { createFetch, type FetchOptions, Form } from '../http';
import type { SharePayload } from './types';

const send = createFetch({ timeout: 10_000 });

async function call(payload: SharePayload, route: string, body: FetchOptions['body']): Promise<unknown> {
  const headers = { Authorization: `Bearer ${payload.token}`, 'X-Requested-With': 'XMLHttpRequest' };
  const answer = await send(`${payload.url}/api/v4/${route}`, { method: 'post', headers, body });
  if (!answer.ok) throw new PlatformError('status', `The server answered with status ${answer.status}.`);
  return answer.json();
}

async function upload(payload: SharePayload): Promise<string[]> {
  if (payload.files.length === 0) return [];
  const form = new Form();
  form.append('channel_id', payload.channelId);
  for (const { fullPath, filename, mimeType } of payload.files) {
    form.append('files', { uri: fullPath, name: filename, type: mimeType });
  }
  const { file_infos: infos = [] } = Object(await call(payload, 'files', form));
  return Array.from<{ id: string }, string>(infos, ({ id }) => id);
}

/** Uploads the files and creates the post. The server takes a second post with the same pending id for the first. */
export async function postShared(payload: SharePayload, pendingId: string): Promise<void> {
  const post = {
    channel_id: payload.channelId,
    user_id: payload.currentUserId,
    message: payload.value,
    file_ids: await upload(payload),
    pending_post_id: pendingId,
    create_at: 0,
  };
  await call(payload, 'posts', JSON.stringify(post));
}
