export { FeedbackTouchable } from './FeedbackTouchable';
export { GestureRoot } from './GestureRoot';

export function haptic(_kind: 'impactLight' = 'impactLight'): void {}
