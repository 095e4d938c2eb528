import { fireEvent, renderHook } from '@testing-library/react';
import type { ScrollViewProps } from 'react-native';
import { useScrollProps } from './useScrollProps.web';

test('a list that the app moves after a click was not scrolled by the user, one under a wheel was', () => {
  const onScrollBeginDrag = jest.fn();
  const { result } = renderHook(() => useScrollProps<ScrollViewProps>({ onScrollBeginDrag }));
  const scroller = document.createElement('div');
  const event = { nativeEvent: { target: scroller } } as never;
  result.current.onLayout?.(event);
  const scroll = () => result.current.onScroll?.(event);

  fireEvent.mouseDown(scroller);
  fireEvent.click(scroller);
  scroll();
  expect(onScrollBeginDrag).not.toHaveBeenCalled();
  fireEvent.wheel(scroller);
  scroll();
  expect(onScrollBeginDrag).toHaveBeenCalledTimes(1);
});
