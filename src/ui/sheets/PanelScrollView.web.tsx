import { useState } from 'react';
import { ScrollView } from 'react-native';
import type { PanelScrollViewProps } from '@/ui/sheets/PanelScrollView.types';

/**
 * In the browser either the page scrolls or the panel follows the finger. So the content tells which movements are for
 * scrolling: none while the panel can still open, and at the start of the content only those that lead on.
 */
export function PanelScrollView({ ref, hiddenHeight, onScroll, style, children }: PanelScrollViewProps) {
  const [isAtStart, setIsAtStart] = useState(true);
  const touch: object = { touchAction: hiddenHeight > 0 ? 'none' : isAtStart ? 'pan-down' : 'pan-y' };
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
