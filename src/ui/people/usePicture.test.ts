import { act, renderHook } from '@testing-library/react';
import { getSize } from '@/platform/image';
import { usePicture } from '@/ui/people/usePicture';

jest.mock('@/platform/image', () => ({ getSize: jest.fn() }));

const sources = { serverUrl: 'server?_=1', pending: '', picked: '', removal: false };

function setup(first: Partial<typeof sources> = {}) {
  const onServerPicture = jest.fn();
  const view = renderHook((now: typeof sources) => usePicture(now, onServerPicture), {
    initialProps: { ...sources, ...first },
  });
  const change = (changes: Partial<typeof sources>) =>
    act(async () => view.rerender({ ...sources, ...first, ...changes }));
  return { shown: () => view.result.current, change, onServerPicture };
}

/** Answers the requests for pictures in the order that the test wants. */
function holdAnswers() {
  const answers = new Map<string, (isThere: boolean) => Promise<void>>();
  jest.mocked(getSize).mockImplementation(
    (uri) =>
      new Promise((resolve, reject) => {
        answers.set(uri, (isThere) =>
          act(async () => (isThere ? resolve({ width: 1, height: 1 }) : reject(new Error('offline')))),
        );
      }),
  );
  return (uri: string, isThere = true) => answers.get(uri)?.(isThere);
}

test('a chosen picture stays until the new one of the server has come', async () => {
  const answer = holdAnswers();
  const { shown, change, onServerPicture } = setup();
  expect(shown()).toBe('server?_=1');
  await change({ pending: 'file:///chosen' });
  expect(shown()).toBe('file:///chosen');

  await change({ pending: 'file:///chosen', serverUrl: 'server?_=2' });
  await answer('server?_=2', false);
  expect(shown()).toBe('file:///chosen');
  expect(onServerPicture).not.toHaveBeenCalled();

  await change({ pending: 'file:///chosen', serverUrl: 'server?_=3' });
  await answer('server?_=3');
  expect(shown()).toBe('server?_=3');
  expect(onServerPicture).toHaveBeenCalledTimes(1);
});

test('of two changes the later one wins, whichever answer comes first', async () => {
  const answer = holdAnswers();
  const { shown, change } = setup();
  await change({ serverUrl: 'server?_=2' });
  await change({ serverUrl: 'server?_=3' });
  await answer('server?_=3');
  await answer('server?_=2');
  expect(shown()).toBe('server?_=3');
});

test('a form shows what is picked, and the placeholder once the picture is taken away', async () => {
  const { shown, change } = setup({ serverUrl: '' });
  expect(shown()).toBe('');
  await change({ serverUrl: 'server?_=1' });
  expect(shown()).toBe('server?_=1');
  await change({ picked: 'file:///picked' });
  expect(shown()).toBe('file:///picked');
  await change({ picked: 'file:///picked', removal: true });
  expect(shown()).toBe('');
});

test.each([{ pending: 'file:///chosen' }, { picked: 'file:///chosen' }, { removal: true }])(
  'after a refusal the old picture is back: %p',
  async (refused) => {
    const { shown, change } = setup();
    await change(refused);
    expect(shown()).not.toBe('server?_=1');
    await change({});
    expect(shown()).toBe('server?_=1');
  },
);
