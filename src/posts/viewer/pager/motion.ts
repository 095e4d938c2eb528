import { Animated, Easing } from 'react-native';
import type { Zoom } from '@/posts/viewer/pager/movement';

const PARTS = ['scale', 'x', 'y'] as const;

/** A place on the screen that follows a finger at once, or glides to where it belongs. */
export function makeMotion(start: Zoom) {
  const values = {
    scale: new Animated.Value(start.scale),
    x: new Animated.Value(start.x),
    y: new Animated.Value(start.y),
  };
  return {
    transform: [{ translateX: values.x }, { translateY: values.y }, { scale: values.scale }],

    show(place: Zoom): void {
      for (const part of PARTS) values[part].setValue(place[part]);
    },

    glide(place: Zoom, duration: number): void {
      const easing = Easing.out(Easing.quad);
      const glides = PARTS.map((part) =>
        Animated.timing(values[part], { toValue: place[part], duration, easing, useNativeDriver: false }),
      );
      Animated.parallel(glides).start();
    },

    /** Ends a glide, and tells how far it has come. */
    stop(): Zoom {
      const place = { ...start };
      for (const part of PARTS) {
        values[part].stopAnimation((value) => {
          place[part] = value;
        });
      }
      return place;
    },
  };
}
