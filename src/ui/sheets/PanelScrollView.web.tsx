import { useState } from 'react';
import { ScrollView } from 'react-native';
import type { PanelScrollViewProps } from '@/ui/sheets/PanelScrollView.types';

/**
 * In the browser either the page scrolls or the panel follows the finger. So the content tells which movements are for
 * scrolling: none while the panel can still open, and at the start of the content only those that lead on.
 */
export function PanelScrollView({ ref, isOpen, style, children }: PanelScrollViewProps) {
  const [isAtStart, setIsAtStart] = useState(true);
  const touch: object = { touchAction: isOpen ? (isAtStart ? 'pan-down' : 'pan-y') : 'none' };
  return (
    <ScrollView
      ref={ref}
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => setIsAtStart(nativeEvent.contentOffset.y <= 0)}
      style={[style, touch]}
    >
      {children}
    </ScrollView>
  );
}
