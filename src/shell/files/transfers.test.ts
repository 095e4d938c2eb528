import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import type { FileInfo } from '@/client/records';
import { getStore, StoreHolder } from '@/common/store-holder';
import { EMPTY_POST } from '@/entities/posts/received';
import { PlatformError } from '@/platform/common';
import { replyPostAction } from '@/shell/chat/post';
import { cancel, download, get, upload } from '@/shell/files/transfers';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';

type Running = { path: string; progress: (done: number, total: number) => void; end: (error?: Error) => void };

const mockRunning: Running[] = [];
const mockKept = new Set<string>();
let mockSend: (answer: object) => void = () => {};
const mockCancelled = new PlatformError('cancelled');
jest.mock('@/platform/files', () => ({
  ...jest.requireActual('@/platform/files'),
  exists: async (path: string) => mockKept.has(path),
  toViewUrl: async (uri: string) => uri,
  upload() {
    const promise = new Promise((resolve) => {
      mockSend = resolve;
    });
    return { promise, onProgress() {}, cancel: async () => {} };
  },
  download({ path }: { path: string }) {
    let end: Running['end'] = () => {};
    const promise = new Promise<void>((resolve, reject) => {
      end = (error) => (error ? reject(error) : resolve(void mockKept.add(path)));
    });
    const onProgress = (progress: Running['progress']) => mockRunning.push({ path, progress, end });
    return { promise, onProgress, cancel: async () => end(mockCancelled) };
  },
}));

const file = (id: string) => ({ id, name: 'C#/50%.pdf', extension: 'pdf', mime_type: 'application/pdf' }) as FileInfo;
const settle = () => new Promise((resolve) => setTimeout(resolve));

test('all who want a file share one download, also those who come when it is done', async () => {
  const wanted = [download(file('a')), download(file('a'))];
  await settle();
  expect(mockRunning).toHaveLength(1);
  mockRunning[0]?.progress(3, 8);
  expect(get('a')).toEqual({ status: 'running', done: 3, total: 8 });
  mockRunning[0]?.end();
  const [path] = await Promise.all(wanted);
  expect(path).toMatch(/\/Documents\/a-C#_50%\.pdf$/);
  expect(get('a')).toMatchObject({ status: 'done', path });
  await expect(download(file('a'))).resolves.toBe(path);
  expect(mockRunning).toHaveLength(1);
});

test('a failed download says so and can be tried again; a cancelled one leaves nothing', async () => {
  const failing = download(file('b'));
  await settle();
  mockRunning.at(-1)?.end(new PlatformError('network'));
  await expect(failing).rejects.toMatchObject({ code: 'network' });
  expect(get('b')?.status).toBe('failed');

  const cancelled = download(file('b'));
  // Before the request has even begun.
  cancel('b');
  await expect(cancelled).rejects.toMatchObject({ cancelled: true });
  expect(get('b')).toBeUndefined();
});

test('a file that arrives after its answer has become another one can be sent with that', async () => {
  const posts = { a: { ...EMPTY_POST, id: 'a', channel_id: 'c' }, b: { ...EMPTY_POST, id: 'b', channel_id: 'c' } };
  StoreHolder.store = legacy_createStore(
    createReducer(serviceReducers, appReducers),
    completeState({ entities: { posts: { posts } } }),
    applyMiddleware(thunk),
  );
  const { dispatch, getState } = getStore();
  const place = { channelId: 'c', rootId: 'a' };
  const picked = { clientId: 'mine', localPath: 'file:///a.pdf', name: 'a.pdf', type: 'application/pdf' };
  await dispatch(replyPostAction('a'));
  dispatch({ type: 'SET_TEMP_UPLOAD_FILES_FOR_POST_DRAFT', clientIds: [picked], ...place });
  const uploading = upload(picked, place);
  await settle();
  await dispatch(replyPostAction('b'));
  mockSend({ ok: true, json: async () => ({ file_infos: [{ id: 'f1' }] }) });
  await uploading;
  expect(getState().views.thread.drafts.b?.files).toMatchObject([{ id: 'f1', loading: false }]);
});

test('the server gets the files of a draft in the order in which they were picked', async () => {
  const sent: string[] = [];
  const pick = (name: string) => {
    const picked = { clientId: name, localPath: `file:///${name}`, name, type: 'image/png' };
    return upload(picked, { channelId: 'c' }).then(() => sent.push(name));
  };
  const answer = () => mockSend({ ok: true, json: async () => ({ file_infos: [{ id: 'f' }] }) });
  const uploads = ['large.png', 'small.png'].map(pick);
  await settle();
  answer();
  await settle();
  expect(sent).toEqual(['large.png']);
  answer();
  await Promise.all(uploads);
});
