import type { GestureResponderEvent } from 'react-native';

type MenuEvent = GestureResponderEvent & { button: number };

/**
 * The browser asks for a menu when something is clicked with the other button, when a finger rests on it, and at the menu
 * key. Only the key does what holding does: nobody can hold a button by key.
 */
export const onMenuKey = (hold: (event: GestureResponderEvent) => void) => (event: MenuEvent) => {
  const { button, nativeEvent } = event;
  const isTouch = 'pointerType' in nativeEvent && nativeEvent.pointerType === 'touch';
  if (isTouch || button === 2) return;
  event.preventDefault();
  event.stopPropagation();
  hold(event);
};
