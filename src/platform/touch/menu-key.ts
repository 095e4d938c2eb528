import type { GestureResponderEvent } from 'react-native';

type Hold = (event: GestureResponderEvent) => void;
type MenuEvent = GestureResponderEvent & { button: number };

const OTHER_BUTTON = 2;

export const isTouch = ({ nativeEvent }: MenuEvent): boolean =>
  'pointerType' in nativeEvent && nativeEvent.pointerType === 'touch';

/**
 * The browser asks for a menu when something is clicked with the other button, when a finger rests on it, and at the menu
 * key. The button and the key do what holding does. Marked words keep the browser's own menu, which copies them.
 */
export const onMenu = (hold: Hold) => (event: MenuEvent) => {
  const isMarking = event.button === OTHER_BUTTON && getSelection()?.isCollapsed === false;
  if (isTouch(event) || isMarking) return;
  event.preventDefault();
  event.stopPropagation();
  hold(event);
};

/** For what has a menu of the browser's that people want, as pictures do: only the key does what holding does. */
export const onMenuKey = (hold: Hold) => (event: MenuEvent) => {
  if (event.button !== OTHER_BUTTON) onMenu(hold)(event);
};
