import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import type { FileInfo, UploadedFiles } from '@/client/records';
import { inTurn } from '@/common/in-turn';
import { perSession } from '@/common/per-session';
import { getStore } from '@/common/store-holder';
import { uploadComplete, uploadFailed } from '@/entities/files/actions';
import { getCopyPath, getFileUrl } from '@/entities/files/addresses';
import { buildFileUploadData, encodeHeaderURIStringToUTF8 } from '@/entities/files/helpers';
import { PlatformError } from '@/platform/common';
import * as files from '@/platform/files';
import type { Transfer } from '@/platform/files/types';
import { Form } from '@/platform/http';
import { getDraft } from '@/shell/chat/selectors';
import { flashMessage } from '@/shell/navigation/navigation';
import type { DraftFile, DraftPlace } from '@/store/state';

// What is on its way belongs to the app and not to the view that asked for it: a view that comes back finds it here.

/** `total` is 0 when unknown. A download that is done has the `path` of the file. */
export type TransferState = { status: 'running' | 'done' | 'failed'; done: number; total: number; path?: string };

const states = perSession(() => new Map<string, TransferState>());
const listeners = new Set<() => void>();

function show(id: string, state: TransferState | null): void {
  if (state) states.current.set(id, state);
  else states.current.delete(id);
  for (const listener of [...listeners]) listener();
}

/** How far a file is, by its own id or by its id in the draft; nothing when nobody asked for it or it was cancelled. */
export const get = (id: string): TransferState | undefined => states.current.get(id);

/** From 0 to 1. A server that packs a file does not tell how long it is, but its record does. */
export const getPart = ({ done, total }: TransferState, size: number): number =>
  Math.min(1, done / (total || size || Number.POSITIVE_INFINITY));

export function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

// The sign-out ends what is in these, so that it is gone by itself.
const downloads = new Map<string, Promise<string>>();
const uploads = new Map<string, Promise<FileInfo>>();
const stops = new Map<string, AbortController>();

/** Whether somebody has ended a transfer, which is no failure to tell of. */
export const isCancelled = (error: unknown): boolean => error instanceof PlatformError && error.cancelled;

type Step = <T>(transfer: Transfer<T>) => Promise<T>;

/** Runs a transfer of one or more steps. Whoever asks for it while it runs gets the same outcome. */
function join<T>(running: Map<string, Promise<T>>, id: string, run: (step: Step) => Promise<T>): Promise<T> {
  const known = running.get(id);
  if (known) return known;

  const stop = new AbortController();
  const start = { done: 0, total: 0 };
  const step: Step = (transfer) => {
    const cancelStep = () => void transfer.cancel();
    show(id, { status: 'running', ...start });
    if (stop.signal.aborted) cancelStep();
    stop.signal.addEventListener('abort', cancelStep);
    transfer.onProgress((done, total) => show(id, { status: 'running', done, total }));
    return transfer.promise;
  };
  const end = (state: TransferState | null) => {
    running.delete(id);
    stops.delete(id);
    show(id, state);
  };

  stops.set(id, stop);
  const transfer = run(step).then(
    (result) => {
      end({ ...start, ...get(id), status: 'done', path: typeof result === 'string' ? result : undefined });
      return result;
    },
    (error: unknown) => {
      end(isCancelled(error) ? null : { ...start, ...get(id), status: 'failed' });
      throw error;
    },
  );
  running.set(id, transfer);
  return transfer;
}

/** Ends a transfer. Whoever waits for it gets an error that is `cancelled`. */
export const cancel = (id: string): void => stops.get(id)?.abort();

/** Ends all of them, as for a person who signs out. */
export async function cancelAll(): Promise<void> {
  for (const id of [...stops.keys()]) cancel(id);
  await files.cancelTransfers();
}

/** Brings a file of the server to the device, unless it is there already, and answers its path. */
export const download = (file: FileInfo): Promise<string> =>
  join(downloads, file.id, async (step) => {
    const path = getCopyPath(file);
    if (!(await files.exists(path))) await step(files.download({ url: getFileUrl(file.id), path }));
    return path;
  });

/** Sends a file of a draft to the server and tells that draft, wherever the person is by then. */
export const upload = (file: DraftFile, place: DraftPlace): Promise<FileInfo> =>
  join(uploads, file.clientId, async (step) => {
    const { dispatch } = getStore();
    try {
      // A message shows its files in the order in which the server got them.
      const turn = `files ${place.channelId} ${place.rootId ?? ''}`;
      const info = await inTurn([turn], () => send(file, place.channelId, step));
      dispatch(uploadComplete(whereIs(file, place), [info]));
      return info;
    } catch (error) {
      if (!isCancelled(error)) dispatch(uploadFailed(whereIs(file, place), [file.clientId], error));
      // Another try may well end the same.
      if (error instanceof PlatformError && error.code === 'refused' && error.message) {
        flashMessage(General.FEEDBACK_TYPES.ERROR, '', error.message, 'mobile.flash_message.oops');
      }
      throw error;
    }
  });

/** An answer that has ended meanwhile has given its files to the next answer or to the channel. */
function whereIs({ clientId }: DraftFile, place: DraftPlace): DraftPlace {
  const { channelId } = place;
  const state = getStore().getState();
  const rootId = state.views.post.replyPostAction ?? undefined;
  const isIn = (draft: DraftPlace) => getDraft(state, draft).files.some((file) => file.clientId === clientId);
  return [place, { channelId, rootId }, { channelId }].find(isIn) ?? place;
}

async function send(file: DraftFile, channelId: string, step: Step): Promise<FileInfo> {
  const { uri, name, type } = buildFileUploadData({ ...file, uri: await bringHere(file, step) });
  const form = new Form();
  form.append('channel_id', channelId);
  form.append('client_ids', file.clientId);
  form.append('files', { uri: await files.toViewUrl(uri), name: encodeHeaderURIStringToUTF8(name), type });

  const { headers } = Client4.getOptions({ method: 'post' });
  Client4.trackEvent('api', 'api_files_upload');
  const answer = await step(files.upload({ url: Client4.getFilesRoute(), method: 'post', headers, form }));
  const body: Partial<UploadedFiles> & { message?: string } = await answer.json();
  const info = answer.ok && body.file_infos?.[0];
  if (!info) throw new PlatformError('refused', body.message ?? '');
  return { ...info, clientId: file.clientId };
}

/** A picture from the web, such as a GIF, is fetched first. */
async function bringHere({ clientId, localPath }: DraftFile, step: Step): Promise<string> {
  if (!/^https?:/i.test(localPath)) return localPath;
  const path = `${files.cacheDir}/Uploads/${clientId}`;
  await step(files.download({ url: localPath, path }));
  return path;
}
