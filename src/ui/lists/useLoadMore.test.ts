import { renderHook } from '@testing-library/react';
import { useLoadMore } from '@/ui/lists/useLoadMore';

test('asks for more only on the way to a near end', () => {
  const onLoadMore = jest.fn();
  const { result } = renderHook(() => useLoadMore(onLoadMore));
  const { onLayout, onScroll } = result.current;
  // The handlers read nothing else of the toolkit's events.
  const send = (handler: (event: never) => void, nativeEvent: object) =>
    Reflect.apply(handler, null, [{ nativeEvent }]);
  const scrollTo = (y: number, height = 4000) => {
    onLoadMore.mockClear();
    send(onScroll, { contentOffset: { y }, contentSize: { height } });
    return onLoadMore.mock.calls.length;
  };

  expect(scrollTo(800)).toBe(0);
  send(onLayout, { layout: { height: 500 } });
  expect([scrollTo(900), scrollTo(1100), scrollTo(1000), scrollTo(0, 100), scrollTo(-5, 100)]).toEqual([0, 1, 0, 0, 0]);
});
