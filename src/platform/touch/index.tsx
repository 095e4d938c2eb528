import * as Haptics from 'expo-haptics';

export { FeedbackTouchable } from './FeedbackTouchable';
export { GestureRoot } from './GestureRoot';

export function haptic(_kind: 'impactLight' = 'impactLight'): void {
  Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Light).catch(() => {
    // A phone without a vibration motor has nothing to do.
  });
}
