import {
  createContext,
  memo,
  useCallback,
  useContext,
  useEffect,
  useLayoutEffect,
  useMemo,
  useReducer,
  useRef,
  useSyncExternalStore,
} from 'react';
import { close } from './commands';
import { addHandlers, contentMounted } from './drawing';
import { getRegistered, registryChanged, requireComponent } from './registry';
import type { ScreenNode } from './tree';
import type { Component, ScreenHandlers } from './types';

const ScreenKey = createContext<number | null>(null);
const IsCovered = createContext(false);

/** Whether nothing of the screen can be seen. */
export const useIsCovered = (): boolean => useContext(IsCovered);

/** For a screen that closes itself when an answer has come: by then the user may be on another one. */
export function useClose(): () => void {
  const key = useContext(ScreenKey);
  return useCallback(() => void (key !== null && close(key)), [key]);
}

/** Titles and buttons are not screens: nothing is told to them. */
export function useScreen(handlers: ScreenHandlers): void {
  const key = useContext(ScreenKey);
  const latest = useRef(handlers);
  useLayoutEffect(() => {
    latest.current = handlers;
  });
  useLayoutEffect(() => (key === null ? undefined : addHandlers(key, latest)), [key]);
}

type RegisteredProps = { component: Component; componentId: string; live?: boolean; onMounted?: () => () => void };

/** Draws a component by its registered name, and nothing until its code has come. */
export function Registered({ component, componentId, live = true, onMounted }: RegisteredProps) {
  const { name, passProps } = component;
  const Drawn = useSyncExternalStore(subscribeRegistry, () => getRegistered(name)?.component);
  const asked = useRef(false);
  const [attempt, tryAgain] = useReducer((count: number) => count + 1, 0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt asks anew
  useEffect(() => {
    // A first screen or a tab stays when its code could not be loaded, and tries again while it is shown.
    if (Drawn || (asked.current && !live)) return;
    asked.current = true;
    const code = requireComponent(name);
    if (!code) console.error(`Nothing is registered as "${name}".`);
    if (!code || code === 'ready') return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    let gone = false;
    code.catch(() => {
      if (!gone) timer = setTimeout(tryAgain, 3000);
    });
    return () => {
      gone = true;
      clearTimeout(timer);
    };
  }, [Drawn, name, live, attempt]);

  // Kept, so that a change in the bars does not draw the whole screen again.
  const element = useMemo(
    () => Drawn && <Drawn {...passProps} componentId={componentId} />,
    [Drawn, passProps, componentId],
  );
  return (
    <>
      {element}
      {element && onMounted && <Mounted tell={onMounted} />}
    </>
  );
}

const subscribeRegistry = (listener: () => void) => registryChanged.add(listener).remove;

/** Stands behind the screen, so that its effects run after all of the screen's own. */
function Mounted({ tell }: { tell: () => () => void }) {
  useEffect(tell, [tell]);
  return null;
}

export const Content = memo(function Content({ node, live }: { node: ScreenNode; live: boolean }) {
  const mounted = useMemo(() => () => contentMounted(node.key), [node.key]);
  return (
    <ScreenKey.Provider value={node.key}>
      <IsCovered.Provider value={!live}>
        <Registered component={node.component} componentId={node.id} live={live} onMounted={mounted} />
      </IsCovered.Provider>
    </ScreenKey.Provider>
  );
});
