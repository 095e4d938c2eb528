import { type FunctionComponent, useEffect, useReducer } from 'react';

/**
 * A component whose code is fetched when it is first drawn, or before that by `fetch`. Meant for what is heavy and seldom
 * seen. Nothing shows until then, also when the code cannot be had; whoever draws it anew tries again.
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
    const [, redraw] = useReducer((count: number) => count + 1, 0);
    const isMissing = !Loaded;
    useEffect(() => {
      if (isMissing) fetch().then(redraw, (error) => console.warn('A part of the screen could not be loaded', error));
    }, [isMissing]);
    return Loaded ? <Loaded {...props} /> : null;
  }
  return Object.assign(Lazily, { fetch });
}
