import { type KeyboardEvent, useCallback, useEffect, useRef } from 'react';
import { type GestureResponderEvent, Text as NativeText } from 'react-native';
import { isTouch, onMenu } from '../touch/menu-key';
import { declareFonts } from './font-faces.web';
import type { TextProps } from './types';
import { useFont } from './useFont';

declareFonts();

const longPressTime = 500;
const panDistance = 10;

export function Text(props: TextProps) {
  return props.onPress || props.onLongPress ? <PressableText {...props} /> : <PlainText {...props} />;
}

function PlainText({ style, children, ...props }: TextProps) {
  const [fontStyle, runs] = useFont(style, children);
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
    onContextMenu: onLongPress && openMenu(onLongPress),
    onKeyDown: onPress && pressByKey,
  };

  return <PlainText {...props} {...touchProps} onPress={press} />;
}

const takeTouch = () => true;
const openMenu = (hold: NonNullable<TextProps['onLongPress']>) => {
  const holdByMenu = onMenu(hold);
  return (event: Parameters<typeof holdByMenu>[0]) => {
    // Else the browser's own menu comes up under the finger.
    if (isTouch(event)) event.preventDefault();
    else holdByMenu(event);
  };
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
