import type { ReactNode, Ref } from 'react';
import { Pressable, type PressableProps, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { isAtDesk } from '@/platform/touch/at-desk';
import { onMenu, onMenuKey } from '@/platform/touch/menu-key';
import { inBrowser } from '@/ui/touch/environment';

export type TouchableProps = Omit<PressableProps, 'style' | 'children'> & {
  style?: StyleProp<ViewStyle>;
  /** How much of it still shows under the finger. */
  activeOpacity?: number;
  /** The mouse's other button does what holding does, as the menu key always does. */
  isHeldByMouse?: boolean;
  children?: ReactNode;
  ref?: Ref<View>;
};

/** An Android phone marks the word under a finger that rests, which would end the press before it counts as held. */
const unmarked: object | undefined = inBrowser && !isAtDesk() ? { userSelect: 'none' } : undefined;

/** Whatever is pressed: fades under the finger, is a button for screen readers, and is never too small to hit. */
export function Touchable({
  style,
  activeOpacity = 0.5,
  accessibilityRole = 'button',
  focusable,
  onLongPress,
  isHeldByMouse = false,
  children,
  ...rest
}: TouchableProps) {
  return (
    <Pressable
      {...rest}
      {...(inBrowser && keys[accessibilityRole])}
      {...(inBrowser && onLongPress && { onContextMenu: (isHeldByMouse ? onMenu : onMenuKey)(onLongPress) })}
      onLongPress={onLongPress}
      accessibilityRole={accessibilityRole}
      // The browser's toolkit reads only this.
      tabIndex={focusable === false ? -1 : undefined}
      style={({ pressed }) => [style, pressed && [{ opacity: activeOpacity }, onLongPress && unmarked]]}
    >
      <View style={tapArea} />
      {children}
    </Pressable>
  );
}

type KeyEvent = {
  key: string;
  target: unknown;
  currentTarget: unknown;
  preventDefault(): void;
  stopPropagation(): void;
};

const pressBy = (wanted: string): object => ({
  onKeyDownCapture: (event: KeyEvent) => {
    const { key, target, currentTarget } = event;
    if (key !== wanted || target !== currentTarget || !(currentTarget instanceof HTMLElement)) return;
    event.preventDefault();
    event.stopPropagation();
    currentTarget.click();
  },
});

/** The toolkit ticks with the return key only, and leaves links to the browser, which knows none but its own. */
const keys: { [role: string]: object | undefined } = {
  radio: pressBy(' '),
  checkbox: pressBy(' '),
  link: pressBy('Enter'),
};

export const { tapArea } = StyleSheet.create({
  tapArea: {
    position: 'absolute',
    top: '50%',
    left: '50%',
    width: '100%',
    height: '100%',
    minWidth: 44,
    minHeight: 44,
    transform: [{ translateX: '-50%' }, { translateY: '-50%' }],
  },
});
