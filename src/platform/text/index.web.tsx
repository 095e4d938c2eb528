import { Children, type KeyboardEvent, type MouseEvent, type ReactNode, useCallback, useEffect, useRef } from 'react';
import { type GestureResponderEvent, Text as NativeText } from 'react-native';
import { isAtDesk } from '../touch/at-desk';
import { isTouch, onMenu } from '../touch/menu-key';
import { declareFonts } from './font-faces.web';
import type { TextProps } from './types';
import { useFont } from './useFont';

declareFonts();

/** After 500 an Android phone marks the word under the finger. With a mouse some people click nearly as slowly. */
const longPressTime = isAtDesk() ? 500 : 400;
const panDistance = 10;

export function Text(props: TextProps) {
  return props.onPress || props.onLongPress ? <PressableText {...props} /> : <PlainText {...props} />;
}

/**
 * The browser's translation puts elements of its own in the place of texts. React changes and removes only those texts
 * then that have an element to themselves; at any other its whole page would fail.
 */
const standAlone = (child: ReactNode) =>
  typeof child === 'string' || typeof child === 'number' ? <span>{child}</span> : child;

function PlainText({ style, children, ...props }: TextProps) {
  const [fontStyle, runs] = useFont(style, Array.isArray(children) ? Children.map(children, standAlone) : children);
  return (
    <NativeText {...props} style={fontStyle}>
      {runs}
    </NativeText>
  );
}

/**
 * The browser's texts know a click only. This one also takes the touch, as on the phone: a row below it does not see
 * the long press of a link.
 */
function PressableText({ onPress, onLongPress, ...props }: TextProps) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const start = useRef({ x: 0, y: 0 });
  const longPressed = useRef(false);

  const end = useCallback(() => clearTimeout(timer.current), []);

  const grant = (event: GestureResponderEvent) => {
    end();
    longPressed.current = false;
    start.current = { x: event.nativeEvent.pageX, y: event.nativeEvent.pageY };
    if (!onLongPress) return;
    timer.current = setTimeout(() => {
      longPressed.current = true;
      onLongPress(event);
    }, longPressTime);
  };

  const move = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) => {
    if (Math.hypot(pageX - start.current.x, pageY - start.current.y) > panDistance) end();
  };

  const press = (event: GestureResponderEvent) => {
    if (!longPressed.current) onPress?.(event);
    longPressed.current = false;
  };

  useEffect(() => end, [end]);

  // The toolkit's type for texts leaves these out.
  const touchProps: object = {
    onStartShouldSetResponder: takeTouch,
    onResponderGrant: grant,
    onResponderMove: move,
    onResponderRelease: end,
    onResponderTerminate: end,
    onContextMenu: onLongPress && openMenu(onLongPress, longPressed),
    onKeyDown: onPress && pressByKey,
    ...(onPress && props.accessibilityRole === 'link' && wheelPress),
  };

  return <PlainText {...props} {...touchProps} onPress={press} />;
}

const takeTouch = () => true;
const openMenu = (hold: NonNullable<TextProps['onLongPress']>, longPressed: { current: boolean }) => {
  const holdByMenu = onMenu(hold);
  return (event: Parameters<typeof holdByMenu>[0]) => {
    if (!isTouch(event)) return holdByMenu(event);
    // Else the browser's own menu comes up under the finger.
    event.preventDefault();
    // On a busy page it comes before the timer has ended, and stops that.
    if (!longPressed.current) hold(event);
  };
};

const WHEEL = 1;

/** Links are pressed with the wheel, too, which would else begin to scroll. */
const wheelPress: object = {
  onMouseDown: (event: MouseEvent<HTMLElement>) => event.button === WHEEL && event.preventDefault(),
  onAuxClick: (event: MouseEvent<HTMLElement>) => event.button === WHEEL && event.currentTarget.click(),
};

/** The return key presses what has the focus, and not the row around it too. */
function pressByKey(event: KeyboardEvent<HTMLElement>) {
  if (event.key !== 'Enter' || event.target !== event.currentTarget) return;
  event.preventDefault();
  event.stopPropagation();
  event.currentTarget.click();
}

export function setLanguage(locale: string): void {
  const { documentElement } = document;
  // Even the same language again makes the browser look at the styles of the whole page.
  if (documentElement.lang !== locale) documentElement.lang = locale;
}
