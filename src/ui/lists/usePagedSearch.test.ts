import { act, renderHook } from '@testing-library/react';
import { usePagedSearch } from '@/ui/lists/usePagedSearch';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

type Row = { id: string };
const rowsOf = (...ids: string[]): Row[] => ids.map((id) => ({ id }));
const idsOf = (rows: readonly Row[]) => rows.map(({ id }) => id).join(' ');
const filter = (rows: readonly Row[], term: string) => rows.filter(({ id }) => id.startsWith(term.toLowerCase()));
const wait = () => act(() => jest.advanceTimersByTimeAsync(100));

test('loads page after page, none twice or left out, and a failed one again', async () => {
  const answers = [
    { data: rowsOf('b', 'c') },
    { error: new Error('offline') },
    { data: rowsOf('c', 'a') },
    { data: [] },
  ];
  const loadPage = jest.fn(async (_page: number) => answers.shift() ?? { data: rowsOf('never') });
  const { result } = renderHook(() => usePagedSearch({ loadPage, filter }));
  expect(result.current).toMatchObject({ rows: [], status: 'loading' });
  await wait();
  expect([idsOf(result.current.rows), result.current.status]).toEqual(['b c', 'ready']);

  result.current.loadMore();
  result.current.loadMore();
  await wait();
  expect([idsOf(result.current.rows), result.current.status]).toEqual(['b c', 'failed']);
  await act(async () => result.current.retry());
  expect([idsOf(result.current.rows), result.current.status]).toEqual(['b c a', 'ready']);
  for (let times = 0; times < 3; times++) {
    result.current.loadMore();
    await wait();
  }
  expect(loadPage.mock.calls).toEqual([[0], [1], [1], [2]]);
});

test('searches for what was typed last, and keeps what was chosen', async () => {
  const answers: ((ids: string[]) => void)[] = [];
  const search = jest.fn(async (_: string) => ({
    data: await new Promise<Row[]>((resolve) => answers.push((ids) => resolve(rowsOf(...ids)))),
  }));
  const { result } = renderHook(() => usePagedSearch({ rows: rowsOf('andy', 'zoe'), search, filter }));
  act(() => result.current.toggle({ id: 'zoe' }));
  act(() => result.current.search('A'));
  act(() => result.current.search('An'));
  // What is there already shows at once.
  expect([idsOf(result.current.rows), result.current.status]).toEqual(['andy', 'loading']);
  await wait();
  act(() => result.current.search('Anna'));
  await wait();
  // Keyboards put a blank behind the word.
  act(() => result.current.search('Anna '));
  await wait();
  expect(search.mock.calls).toEqual([['an'], ['anna']]);
  await act(async () => answers[1]?.(['anna', 'ben']));
  await act(async () => answers[0]?.(['andrew']));
  expect([idsOf(result.current.rows), result.current.status]).toEqual(['anna', 'ready']);

  act(() => result.current.toggle({ id: 'anna' }));
  act(() => result.current.search(''));
  // Whoever was found and chosen is seen among the others, too.
  expect([idsOf(result.current.rows), ...result.current.chosen.keys()]).toEqual(['andy zoe anna', 'zoe', 'anna']);
  act(() => result.current.toggle({ id: 'anna' }));
  expect([idsOf(result.current.rows), ...result.current.chosen.keys()]).toEqual(['andy zoe', 'zoe']);
});
