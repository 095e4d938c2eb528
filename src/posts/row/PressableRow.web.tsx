import { type FocusEvent, type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { type GestureResponderEvent, View } from 'react-native';
import { generateId } from '@/common/generate-id';
import { isTouch, onMenu } from '@/platform/touch/menu-key';
import { changeOpacity } from '@/ui/theme/theme';
import type { PressableRowProps } from './PressableRow.types';

/** A finger that lifts after so long has held the post. */
const LONG_TOUCH = 100;
/** One that still rests there after so long is not about to scroll. */
const SURELY_HELD = 400;
/** Whoever marks a text with the mouse holds it down too. */
const LONG_CLICK = 600;
const PAN_DISTANCE = 10;

/**
 * A post that takes presses and is no button: its words can be marked, and its links are links. The Tab key stops once
 * for the whole list; the arrow keys go on from post to post, and the return key does what holding does.
 */
export function PressableRow({ isNewest, testID, theme, onPress, onHold, style, children }: PressableRowProps) {
  const [isTouched, setTouched] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const start = useRef({ x: 0, y: 0 });
  const touchedAt = useRef(Number.POSITIVE_INFINITY);
  const liftedAt = useRef(0);
  const wasHeld = useRef(false);

  const end = () => {
    clearTimeout(timer.current);
    setTouched(false);
  };
  const cancel = () => {
    touchedAt.current = Number.POSITIVE_INFINITY;
    end();
  };
  useEffect(() => () => clearTimeout(timer.current), []);

  const hold = () => {
    wasHeld.current = true;
    end();
    onHold();
  };

  const grant = ({ nativeEvent }: GestureResponderEvent) => {
    const isFinger = 'type' in nativeEvent && nativeEvent.type === 'touchstart';
    start.current = { x: nativeEvent.pageX, y: nativeEvent.pageY };
    touchedAt.current = isFinger ? nativeEvent.timestamp : Number.POSITIVE_INFINITY;
    wasHeld.current = false;
    setTouched(isFinger);
    clearTimeout(timer.current);
    timer.current = setTimeout(hold, isFinger ? SURELY_HELD : LONG_CLICK);
  };
  const move = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) => {
    if (Math.hypot(pageX - start.current.x, pageY - start.current.y) > PAN_DISTANCE) cancel();
  };
  const release = ({ nativeEvent }: GestureResponderEvent) => {
    liftedAt.current = nativeEvent.timestamp;
    end();
  };
  const click = () => {
    const isMarking = getSelection()?.isCollapsed === false;
    // On an iPhone the click comes some time after the finger has lifted.
    const isHold = liftedAt.current - touchedAt.current >= LONG_TOUCH;
    if (!wasHeld.current && !isMarking) (isHold ? onHold : onPress)();
    wasHeld.current = false;
    touchedAt.current = Number.POSITIVE_INFINITY;
  };

  const openMenu = (event: Parameters<ReturnType<typeof onMenu>>[0]) => {
    // The browser's own menu saves and copies them.
    if (event.target instanceof Element && event.target.closest('img, video')) return;
    // On a busy page the browser tells that a finger rests there before the timer does.
    const isHeldFirst = isTouch(event) && touchedAt.current < Number.POSITIVE_INFINITY && !wasHeld.current;
    if (!isHeldFirst) return onMenu(onHold)(event);
    event.preventDefault();
    hold();
  };

  // The toolkit's type for views leaves these out.
  const inBrowser: object = {
    // Whoever comes by key hears the words. A name that stays would be in the way of reading line by line.
    onFocus: ({ target, currentTarget }: FocusEvent<HTMLElement>) => {
      if (target === currentTarget) nameByWords(currentTarget);
    },
    onBlur: ({ currentTarget }: FocusEvent<HTMLElement>) => currentTarget.removeAttribute('aria-labelledby'),
    onClick: click,
    onKeyDown: (event: KeyboardEvent<HTMLElement>) => pressKey(event, onHold),
    onContextMenu: openMenu,
  };
  return (
    <View
      {...inBrowser}
      testID={testID}
      role="article"
      tabIndex={isNewest === undefined ? undefined : isNewest ? 0 : -1}
      onStartShouldSetResponder={takeTouch}
      onResponderGrant={grant}
      onResponderMove={move}
      onResponderRelease={release}
      onResponderTerminate={cancel}
      style={[style, isTouched && { backgroundColor: changeOpacity(theme.colors.textHighlighted, 0.1) }]}
    >
      {children}
    </View>
  );
}

const takeTouch = () => true;

/** All that the row says and shows becomes its name. In Firefox it cannot name itself, but what is in it can. */
function nameByWords(row: HTMLElement): void {
  const parts = [...row.children];
  for (const part of parts) part.id ||= generateId();
  row.setAttribute('aria-labelledby', parts.map(({ id }) => id).join(' '));
}

function pressKey(event: KeyboardEvent<HTMLElement>, onHold: () => void): void {
  const { key, currentTarget, target } = event;
  if (target !== currentTarget) return;
  const isArrow = key === 'ArrowUp' || key === 'ArrowDown';
  const neighbour = isArrow ? findNeighbour(currentTarget, key === 'ArrowUp') : undefined;
  // Without one the key scrolls, as it does anywhere else.
  if (key === 'Enter') onHold();
  else if (neighbour) {
    neighbour.focus();
    // Firefox leaves a row where it is of which a little can be seen.
    neighbour.scrollIntoView({ block: 'nearest' });
  } else return;
  event.preventDefault();
}

/** The list may be upside down, so what counts is where the rows are seen. */
function findNeighbour(row: HTMLElement, isAbove: boolean): HTMLElement | undefined {
  let list = row.parentElement;
  while (list && list.querySelectorAll('article').length < 2) list = list.parentElement;
  const { top } = row.getBoundingClientRect();
  const distanceTo = (other: HTMLElement) => (other.getBoundingClientRect().top - top) * (isAbove ? -1 : 1);
  return [...(list?.querySelectorAll('article') ?? [])]
    .filter((other) => distanceTo(other) > 0)
    .sort((a, b) => distanceTo(a) - distanceTo(b))[0];
}
