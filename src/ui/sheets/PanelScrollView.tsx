import { ScrollView } from 'react-native';
import { NativeViewGestureHandler } from 'react-native-gesture-handler';
import type { PanelScrollViewProps } from '@/ui/sheets/PanelScrollView.types';

/** The content of a panel, which the finger scrolls and drags in one movement. */
export function PanelScrollView({ ref, master, drag, onDragStart, onScroll, style, children }: PanelScrollViewProps) {
  return (
    <NativeViewGestureHandler waitFor={master} simultaneousHandlers={drag}>
      <ScrollView
        ref={ref}
        bounces={false}
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={1}
        onScrollBeginDrag={({ nativeEvent }) => onDragStart(nativeEvent.contentOffset.y)}
        onScroll={onScroll && (({ nativeEvent }) => onScroll(nativeEvent))}
        style={style}
      >
        {children}
      </ScrollView>
    </NativeViewGestureHandler>
  );
}
