import type { AnimationItem } from 'lottie-web';
import { useEffect, useImperativeHandle, useRef } from 'react';
import { View } from 'react-native';
import type { VectorAnimationProps } from './types';

/** The toolkit's view is a plain element here, in which the player draws. */
function toElement(view: unknown): Element | null {
  return view instanceof Element ? view : null;
}

export function VectorAnimation({ source, loop = false, style, ref }: VectorAnimationProps) {
  const view = useRef<View>(null);
  const animation = useRef<AnimationItem | null>(null);
  useImperativeHandle(ref, () => ({ play: () => animation.current?.goToAndPlay(0) }));

  useEffect(() => {
    let left = false;
    // The player is big and only some screens have an animation.
    import('lottie-web/build/player/lottie_light')
      .then(({ default: player }) => {
        const container = toElement(view.current);
        if (left || !container) return;
        // The player writes on its data, which other views may show too.
        const animationData = JSON.parse(JSON.stringify(source));
        animation.current = player.loadAnimation({ container, renderer: 'svg', loop, autoplay: true, animationData });
      })
      // The picture is only an ornament.
      .catch((error) => console.warn('An animation could not be shown.', error));
    return () => {
      left = true;
      animation.current?.destroy();
      animation.current = null;
    };
  }, [source, loop]);

  return <View ref={view} style={style} aria-hidden />;
}
