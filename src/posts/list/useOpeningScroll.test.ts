import { act, renderHook } from '@testing-library/react';
import { FlatList } from 'react-native';
import { useOpeningScroll } from '@/posts/list/useOpeningScroll';

const rows = (count: number): string[] => Array.from({ length: count }, (_, index) => `row ${index}`);

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

function openList(rowIds: string[], index: number, isAwaited = false, isLoading = false) {
  const list = new FlatList<string>({ data: [], renderItem: null });
  const scrollToIndex = jest.spyOn(list, 'scrollToIndex').mockImplementation(() => {});
  const { result, rerender } = renderHook((opening) => useOpeningScroll({ current: list }, opening), {
    initialProps: { rowIds, index, isAwaited, isLoading },
  });
  act(() => result.current.onContent());
  const places = () => scrollToIndex.mock.calls.map(([target]) => target.index);
  return { rerender, places, result };
}

test('a list goes to the first new message when it opens, not when one arrives later; a post that was asked for is worth waiting', () => {
  for (const [pause, isAwaited, scrolls] of [
    [500, false, true],
    [5000, false, false],
    [5000, true, true],
  ] as const) {
    const { rerender, places } = openList(rows(30), -1, isAwaited);
    jest.advanceTimersByTime(pause);
    rerender({ rowIds: rows(30), index: 20, isAwaited, isLoading: false });
    jest.advanceTimersByTime(1000);
    expect([pause, isAwaited, places().length > 0]).toEqual([pause, isAwaited, scrolls]);
  }
});

test('on a slow line the first new message is that of the answer, not one that arrives before it', () => {
  const { rerender, places } = openList(rows(30), -1, false, true);
  jest.advanceTimersByTime(5000);
  rerender({ rowIds: ['newest', ...rows(30)], index: 1, isAwaited: false, isLoading: true });
  jest.advanceTimersByTime(1000);
  expect(places()).toEqual([]);
  rerender({ rowIds: rows(60), index: 30, isAwaited: false, isLoading: false });
  jest.advanceTimersByTime(1000);
  expect(new Set(places())).toEqual(new Set([30]));
});

test('older new messages that are loaded meanwhile do not draw the list after them', () => {
  const { rerender, places } = openList(rows(60), 58);
  jest.advanceTimersByTime(20);
  rerender({ rowIds: ['newest', ...rows(120)], index: 118, isAwaited: false, isLoading: false });
  jest.advanceTimersByTime(1000);
  expect(places()).toEqual([58, 59]);
});

test('nor do they while the row is not laid out yet', () => {
  const { rerender, places, result } = openList(rows(60), 58);
  act(() => result.current.onScrollToIndexFailed({ index: 58, averageItemLength: 50, highestMeasuredFrameIndex: 15 }));
  rerender({ rowIds: rows(120), index: 118, isAwaited: false, isLoading: false });
  act(() => jest.advanceTimersByTime(1000));
  expect(new Set(places())).toEqual(new Set([58]));
});

test('a row far away is looked for as long as the list lays out more on the way', () => {
  const { places, result } = openList(rows(900), 800, true);
  const fail = (highestMeasuredFrameIndex: number) => {
    const tries = places().length;
    act(() => result.current.onScrollToIndexFailed({ index: 800, averageItemLength: 50, highestMeasuredFrameIndex }));
    act(() => jest.advanceTimersByTime(100));
    return places().length > tries;
  };
  for (let laidOut = 15; laidOut < 800; laidOut += 16) expect(fail(laidOut)).toBe(true);
  for (let tries = 0; tries <= 30; tries += 1) fail(799);
  expect(fail(799)).toBe(false);
});
