import { useCallback, useEffect, useRef, useState } from 'react';
import { Animated, useWindowDimensions } from 'react-native';
import { EventEmitter } from '@/common/events';
import { runAnimation } from '@/platform/animation';
import { dismissModal } from '@/shell/navigation/navigation';
import { inBrowser } from '@/ui/touch/environment';

const SLIDE_TIME = 200;

/**
 * For a modal that slides up over the current screen, and down again before it goes. `top` is its distance from there;
 * `close` does what the tap was for and then closes, once. What opens another sheet has to wait until this one has gone.
 * A tap on what is still moving may end on something else, so nothing takes any before `isOpen`.
 */
export function useSlidingSheet() {
  const { height } = useWindowDimensions();
  const [top] = useState(() => new Animated.Value(height));
  const slide = useCallback(
    (toValue: number) => Animated.timing(top, { toValue, duration: SLIDE_TIME, useNativeDriver: !inBrowser }),
    [top],
  );
  const [isOpen, setOpen] = useState(false);
  // A second call would dismiss what lies under the sheet.
  const isClosing = useRef(false);
  const close = useCallback(
    async (act?: () => void, actAfterwards?: () => void) => {
      if (isClosing.current) return;
      isClosing.current = true;
      act?.();
      await runAnimation(slide(height), SLIDE_TIME);
      await dismissModal();
      actAfterwards?.();
    },
    [slide, height],
  );

  useEffect(() => EventEmitter.on('NAVIGATION_CLOSE_MODAL', () => void close()), [close]);
  useEffect(() => slide(0).start(() => setOpen(true)), [slide]);
  return { top, close, isOpen };
}
