import { type FunctionComponent, useEffect, useReducer } from 'react';

const missing = new Set<() => Promise<void>>();

/**
 * A component whose code is a part of the build of its own. Meant for what is heavy and drawn by several screens, which
 * every start would otherwise load. It is fetched together with the first screen that draws it, and the screen waits for
 * it, so that nothing comes late or is missing without a connection.
 */
export function ownPart<Props extends object>(load: () => Promise<FunctionComponent<Props>>): FunctionComponent<Props> {
  let Drawn: FunctionComponent<Props> | undefined;
  let underway: Promise<void> | undefined;

  const fetch = (): Promise<void> => {
    underway ??= load()
      .then((component) => {
        Drawn = component;
        missing.delete(fetch);
      })
      .finally(() => {
        underway = undefined;
      });
    return underway;
  };
  missing.add(fetch);
  // Whoever waits for the parts tries again, and tells when that fails too.
  fetch().catch(() => {});

  return function Part(props) {
    const [, redraw] = useReducer((count: number) => count + 1, 0);
    const isMissing = !Drawn;
    useEffect(() => {
      if (isMissing) fetch().then(redraw, (error) => console.warn('A part of the screen could not be loaded', error));
    }, [isMissing]);
    return Drawn ? <Drawn {...props} /> : null;
  };
}

/** Fetches what the screens loaded so far still lack. */
export async function fetchParts(): Promise<void> {
  while (missing.size) await Promise.all([...missing].map((fetch) => fetch()));
}
