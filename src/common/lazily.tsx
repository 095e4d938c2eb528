import { type FunctionComponent, useEffect, useReducer } from 'react';

const RETRY_TIME = 3000;

/**
 * A component whose code is fetched when it is first drawn, or before that by `fetch`. Meant for what is heavy and seldom
 * seen. Nothing shows until then, however often the line breaks off.
 */
export function lazily<Props extends object>(load: () => Promise<FunctionComponent<Props>>) {
  let Loaded: FunctionComponent<Props> | undefined;
  let underway: Promise<void> | undefined;

  const fetch = (): Promise<void> => {
    underway ??= load()
      .then((component) => {
        Loaded = component;
      })
      .finally(() => {
        underway = undefined;
      });
    return underway;
  };

  function Lazily(props: Props) {
    const [draws, redraw] = useReducer((count: number) => count + 1, 0);
    const isMissing = !Loaded;
    // biome-ignore lint/correctness/useExhaustiveDependencies: what is still missing is fetched again with each draw
    useEffect(() => {
      if (!isMissing) return;
      fetch().then(redraw, (error) => {
        console.warn('A part of the screen could not be loaded', error);
        setTimeout(redraw, RETRY_TIME);
      });
    }, [isMissing, draws]);
    return Loaded ? <Loaded {...props} /> : null;
  }
  return Object.assign(Lazily, { fetch });
}
