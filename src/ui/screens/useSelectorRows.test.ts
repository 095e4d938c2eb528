import { act, renderHook } from '@testing-library/react';
import { useSelectorRows } from '@/ui/screens/useSelectorRows';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const wait = () => act(() => jest.advanceTimersByTimeAsync(100));
const filter = (rows: readonly string[], term: string) => rows.filter((row) => row.toLowerCase().startsWith(term));

test('loads page after page, and a failed page again', async () => {
  const answers = [{ data: ['b'] }, { error: new Error('offline') }, { data: ['a'] }, { data: [] }];
  const loadPage = jest.fn(async (_page: number) => answers.shift() ?? { data: ['never'] });
  const { result } = renderHook(() => useSelectorRows({ loadPage, filter }));
  expect(loadPage).not.toHaveBeenCalled();
  await wait();
  expect(result.current.rows).toEqual(['b']);
  for (let times = 0; times < 5; times++) {
    result.current.loadMore();
    result.current.loadMore();
    await wait();
  }
  expect(loadPage.mock.calls).toEqual([[0], [1], [1], [2]]);
  expect(result.current.rows).toEqual(['a', 'b']);
});

test('searches once for what was typed last, and only the newest search has a say', async () => {
  const answers: ((names: string[]) => void)[] = [];
  const search = jest.fn(async (_: string) => ({
    data: await new Promise<string[]>((resolve) => answers.push(resolve)),
  }));
  const { result } = renderHook(() => useSelectorRows({ search, filter }));
  act(() => result.current.search('A'));
  act(() => result.current.search('An'));
  await wait();
  act(() => result.current.search('Anna'));
  await wait();
  expect(search.mock.calls).toEqual([['an'], ['anna']]);
  await act(async () => answers[1]?.(['anna', 'ben']));
  await act(async () => answers[0]?.(['andrew']));
  expect(result.current.rows).toEqual(['anna']);
});

test('filters a fixed list by how its rows begin', async () => {
  const options = ['Lisbon', 'Berlin', 'London'];
  const { result } = renderHook(() => useSelectorRows({ options, filter }));
  act(() => result.current.search('L'));
  await wait();
  expect(result.current.rows).toEqual(['Lisbon', 'London']);
  act(() => result.current.search(''));
  expect(result.current.rows).toEqual(options);
});
