import { FeedbackTouchable } from '@/platform/touch';
import type { PressableRowProps } from './PressableRow.types';

const LONG_PRESS = 100;

/** A post that takes presses and holds, as do the links and buttons in it. */
export function PressableRow({ testID, onPress, onHold, style, children }: PressableRowProps) {
  return (
    <FeedbackTouchable testID={testID} onPress={onPress} onLongPress={onHold} delayLongPress={LONG_PRESS} style={style}>
      {children}
    </FeedbackTouchable>
  );
}
