import { type ComponentType, useEffect, useReducer } from 'react';

/**
 * A component whose code is fetched when it is first drawn, for what is heavy and shared by several screens. Nothing
 * shows until then, also when the code cannot be had; whoever draws it anew tries again.
 */
export function lazily<Props extends object>(load: () => Promise<ComponentType<Props>>): ComponentType<Props> {
  let Loaded: ComponentType<Props> | undefined;
  return function Lazily(props: Props) {
    const [, redraw] = useReducer((count: number) => count + 1, 0);
    useEffect(() => {
      if (Loaded) return;
      load().then(
        (component) => {
          Loaded = component;
          redraw();
        },
        () => {},
      );
    }, []);
    return Loaded ? <Loaded {...props} /> : null;
  };
}
