import { act, renderHook } from '@testing-library/react';
import { FlatList } from 'react-native';
import { useOpeningScroll } from '@/posts/list/useOpeningScroll';

test('a list goes to the first new message when it opens, not when one arrives later', () => {
  jest.useFakeTimers();
  for (const [pause, index, scrolls] of [
    [500, 20, true],
    [5000, 5, false],
  ] as const) {
    const list = new FlatList<string>({ data: [], renderItem: null });
    const scrollToIndex = jest.spyOn(list, 'scrollToIndex').mockImplementation(() => {});
    const { result, rerender } = renderHook((place: number) => useOpeningScroll({ current: list }, place), {
      initialProps: -1,
    });
    act(() => result.current.onContent());
    jest.advanceTimersByTime(pause);
    rerender(index);
    jest.advanceTimersByTime(1000);
    expect([pause, scrollToIndex.mock.calls.length > 0]).toEqual([pause, scrolls]);
  }
  jest.useRealTimers();
});
