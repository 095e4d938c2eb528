import { makeClose } from './close';

const mockSend = jest.fn();
jest.mock('../http', () => ({
  createFetch:
    () =>
    (...request: unknown[]) =>
      mockSend(...request),
  Form: class {
    append() {}
  },
}));
jest.mock('../alert', () => ({ toast: jest.fn() }));

const payload = {
  channelId: 'chat',
  currentUserId: 'anna',
  files: [{ fullPath: '/picked/a.png', filename: 'a.png', mimeType: 'image/png' }],
  token: 'token',
  url: 'http://chat.example',
  value: 'Look',
};

test('a share that failed stays open, and its next try is the same post', async () => {
  const posts: { pending_post_id: string; file_ids: string[] }[] = [];
  mockSend.mockImplementation(async (url: string, { body }: { body: string }) => {
    if (url.endsWith('/files')) return { ok: true, json: () => ({ file_infos: [{ id: 'file1' }] }) };
    posts.push(JSON.parse(body));
    return { ok: posts.length > 1, status: 500, json: () => ({}) };
  });
  const end = jest.fn();
  const close = makeClose(end);
  const settle = () => new Promise((done) => setTimeout(done));

  close(payload);
  close(payload);
  await settle();
  expect([posts.length, end.mock.calls]).toEqual([1, []]);

  close(payload);
  await settle();
  expect(end.mock.calls).toEqual([['posted']]);
  expect(posts[1]).toEqual(posts[0]);
  expect(posts[1]?.file_ids).toEqual(['file1']);
});
