import mimeTypes from 'mime-db';
import { ApiError, badRequest, forbidden, notFound } from '../errors';
import { type Call, Reply, type Routes, Status } from '../http';
import { newId } from '../ids';
import type { UploadedFile } from '../multipart';
import { fileInfos } from '../posts/answer';
import { joinedChannel, readablePost } from '../rights';
import { readPicture } from '../services/pictures';
import type { StoredFile } from '../world';

const byExtension = new Map(
  Object.entries(mimeTypes).flatMap(([type, { extensions = [] }]) => extensions.map((name) => [name, type] as const)),
);
export const typeOfName = (name: string): string => byExtension.get(extensionOf(name)) ?? 'application/octet-stream';
const extensionOf = (name: string) => /\.([^.]+)$/.exec(name)?.[1]?.toLowerCase() ?? '';

async function store({ world, me }: Call, channelId: string, file: UploadedFile): Promise<StoredFile> {
  const { name, data } = file;
  if (data.length > Number(world.config.MaxFileSize)) {
    throw new ApiError(413, 'local.file_size', `The file ${name} is too large.`);
  }
  const picture = await readPicture(data);
  const stored: StoredFile = {
    id: newId(),
    user_id: me.id,
    post_id: '',
    channel_id: channelId,
    name,
    extension: extensionOf(name),
    size: data.length,
    mime_type: picture?.type ?? (file.type || typeOfName(name)),
    width: picture?.width ?? 0,
    height: picture?.height ?? 0,
    has_preview_image: picture !== undefined,
    create_at: world.now(),
    data: () => data,
  };
  world.files.set(stored.id, stored);
  return stored;
}

async function upload(call: Call): Promise<Status> {
  const channel = joinedChannel(call, call.body.text('channel_id'));
  const files = call.files.filter(({ field }) => field === 'files');
  if (files.length === 0) throw badRequest('There is no file in the form.');
  const stored = await Promise.all(files.map((file) => store(call, channel.id, file)));
  const infos = fileInfos(
    call.world,
    stored.map(({ id }) => id),
  );
  return new Status(201, { file_infos: infos, client_ids: call.body.text('client_ids').split(',').filter(Boolean) });
}

function readableFile(call: Call, id = ''): StoredFile {
  const file = call.world.files.get(id);
  if (!file) throw notFound('This file does not exist.');
  if (file.post_id !== '') readablePost(call, file.post_id);
  else if (file.user_id !== call.me.id) throw forbidden('This file is not yours.');
  return file;
}

/** What a browser would run rather than show is only offered for download. */
const SHOWN = /^(image\/(?!svg)|video\/|audio\/|text\/plain$|application\/pdf$)/;

function sendFile(file: StoredFile): Reply {
  const place = SHOWN.test(file.mime_type) ? 'inline' : 'attachment';
  return new Reply(file.data(), file.mime_type, {
    headers: {
      'Content-Disposition': `${place}; filename*=UTF-8''${encodeURIComponent(file.name)}`,
      'X-Content-Type-Options': 'nosniff',
    },
  });
}

const send = (call: Call, id?: string) => sendFile(readableFile(call, id));

export const fileRoutes: Routes = {
  'POST /files': upload,
  'GET /files/{file}': send,
  'GET /files/{file}/thumbnail': send,
  'GET /files/{file}/preview': send,
  'GET /files/{file}/link': (call, id) => {
    const file = readableFile(call, id);
    return { link: `${call.address}/files/${file.id}/public?key=${call.world.publicKey(file.id)}` };
  },
};

/** Files that somebody has shared by link open without a session; these routes lie outside of the API. */
export const publicFileRoutes: Routes = {
  'GET /files/{file}/public': {
    open: ({ world, query }, id = '') => {
      const file = world.files.get(id);
      if (!file || query.get('key') !== world.publicKey(id)) throw notFound('This file does not exist.');
      return sendFile(file);
    },
  },
};
