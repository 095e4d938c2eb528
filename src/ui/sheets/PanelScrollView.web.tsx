import { useEffect, useState } from 'react';
import { ScrollView } from 'react-native';
import type { PanelScrollViewProps } from '@/ui/sheets/PanelScrollView.types';

/**
 * In the browser either the page scrolls or the panel follows the finger. So the content tells which movements are for
 * scrolling: none while the panel can still open, and at the start of the content only those that lead on.
 */
export function PanelScrollView({ ref, hiddenHeight, onScroll, style, children }: PanelScrollViewProps) {
  const [isAtStart, setIsAtStart] = useState(true);
  const touch: object = { touchAction: hiddenHeight > 0 ? 'none' : isAtStart ? 'pan-down' : 'pan-y' };
  useEffect(() => {
    const scroller: unknown = ref?.current;
    return scroller instanceof HTMLElement ? keepFromPulling(scroller) : undefined;
  }, [ref]);
  return (
    <ScrollView
      ref={ref}
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => {
        setIsAtStart(nativeEvent.contentOffset.y <= 0);
        onScroll?.(nativeEvent);
      }}
      style={[style, touch]}
      // A wheel scrolls a half-open panel too, and has to bring its last rows into view.
      contentContainerStyle={{ paddingBottom: hiddenHeight }}
    >
      {children}
    </ScrollView>
  );
}

/** A finger that moves less still taps, which a held back touch does not. */
const TAP_DISTANCE = 5;

/** Safari knows no touch action for one direction. There the browser is kept from taking the finger that pulls down. */
function keepFromPulling(scroller: HTMLElement): (() => void) | undefined {
  if (globalThis.CSS?.supports('touch-action', 'pan-down')) return;
  let startX = 0;
  let startY = 0;
  const note = ({ touches: { 0: finger } }: TouchEvent) => {
    startX = finger?.clientX ?? 0;
    startY = finger?.clientY ?? 0;
  };
  const hold = (event: TouchEvent) => {
    const { clientX = 0, clientY = 0 } = event.touches[0] ?? {};
    // A row of reactions is scrolled sideways, never quite level.
    const isPull = clientY - startY > Math.abs(clientX - startX) + TAP_DISTANCE;
    if (isPull && scroller.scrollTop <= 0 && event.cancelable) event.preventDefault();
  };
  scroller.addEventListener('touchstart', note, { passive: true });
  scroller.addEventListener('touchmove', hold, { passive: false });
  return () => {
    scroller.removeEventListener('touchstart', note);
    scroller.removeEventListener('touchmove', hold);
  };
}
