import { fireEvent, renderHook } from '@testing-library/react';
import type { ScrollViewProps } from 'react-native';
import { useScrollProps } from './useScrollProps.web';

afterEach(() => jest.useRealTimers());

function makeList() {
  const onScrollBeginDrag = jest.fn();
  const { result } = renderHook(() => useScrollProps<ScrollViewProps>({ onScrollBeginDrag }));
  const scroller = document.createElement('div');
  const event = { nativeEvent: { target: scroller } } as never;
  result.current.onLayout?.(event);
  const scroll = () => result.current.onScroll?.(event);
  return { scroller, scroll, onScrollBeginDrag };
}

test('a list that the app moves after a click was not scrolled by the user, one under a wheel was', () => {
  const { scroller, scroll, onScrollBeginDrag } = makeList();
  fireEvent.mouseDown(scroller);
  fireEvent.click(scroller);
  scroll();
  expect(onScrollBeginDrag).not.toHaveBeenCalled();
  fireEvent.wheel(scroller);
  scroll();
  expect(onScrollBeginDrag).toHaveBeenCalledTimes(1);
});

test('who scrolls soon after the app is heard, and whoever goes on pulling at the end is heard again', () => {
  jest.useFakeTimers();
  const { scroller, scroll, onScrollBeginDrag } = makeList();
  scroll();
  jest.advanceTimersByTime(60);
  fireEvent.wheel(scroller);
  jest.advanceTimersByTime(100);
  scroll();
  expect(onScrollBeginDrag).toHaveBeenCalledTimes(1);
  scroller.addEventListener('scroll', scroll);
  for (let turn = 0; turn < 20; turn += 1) {
    jest.advanceTimersByTime(20);
    fireEvent.wheel(scroller);
  }
  expect(onScrollBeginDrag.mock.calls.length).toBeGreaterThan(2);
});
