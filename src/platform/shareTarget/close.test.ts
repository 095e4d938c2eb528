import { makeClose } from './close';

const mockSend = jest.fn();
const mockUpload = jest.fn();
jest.mock('../http', () => ({
  createFetch:
    () =>
    (...request: unknown[]) =>
      mockSend(...request),
  Form: class {
    append() {}
  },
}));
jest.mock('../files', () => ({ toViewUrl: async (path: string) => path, upload: () => mockUpload() }));

const payload = {
  channelId: 'chat',
  currentUserId: 'anna',
  files: [{ fullPath: '/picked/a.png', filename: 'a.png', mimeType: 'image/png' }],
  token: 'token',
  url: 'http://chat.example',
  value: 'Look',
};

const answer = (body: object, ok = true) => ({ ok, json: async () => body });
const uploaded = answer({ file_infos: [{ id: 'file1' }] });

test('a share that failed stays open, and its next try is the same post', async () => {
  const posts: { pending_post_id: string; file_ids: string[] }[] = [];
  mockUpload.mockReturnValue({ promise: Promise.resolve(uploaded) });
  mockSend.mockImplementation(async (_url: string, { body }: { body: string }) => {
    posts.push(JSON.parse(body));
    return answer({ message: 'Not now.' }, posts.length > 1);
  });
  const end = jest.fn();
  const close = makeClose(end);

  const twice = [close(payload), close(payload)];
  for (const press of twice) await expect(press).rejects.toThrow('Not now.');
  expect([posts.length, end.mock.calls]).toEqual([1, []]);

  await close(payload);
  expect(end.mock.calls).toEqual([['posted']]);
  expect(posts[1]).toEqual(posts[0]);
  expect(posts[1]?.file_ids).toEqual(['file1']);
});

test('a share that is given up during its upload makes no post', async () => {
  mockSend.mockClear();
  let finish = (_: typeof uploaded) => {};
  const promise = new Promise<typeof uploaded>((resolve) => {
    finish = resolve;
  });
  mockUpload.mockReturnValue({ promise, cancel: jest.fn() });
  const end = jest.fn();
  const close = makeClose(end);
  const posting = close(payload);
  await close(null);
  finish(uploaded);
  await expect(posting).rejects.toThrow('cancelled');
  expect([mockSend.mock.calls, end.mock.calls]).toEqual([[], [['cancelled']]]);
});
