import LottieView from 'lottie-react-native';
import { useImperativeHandle, useRef } from 'react';
import type { VectorAnimationProps } from './types';

export function VectorAnimation({ source, loop = false, style, ref }: VectorAnimationProps) {
  const view = useRef<LottieView>(null);
  useImperativeHandle(ref, () => ({
    play: () => {
      view.current?.reset();
      view.current?.play();
    },
  }));
  return <LottieView ref={view} source={toAnimation(source)} loop={loop} autoPlay style={style} />;
}

type Animation = Exclude<React.ComponentProps<typeof LottieView>['source'], string | { uri: string }>;

function toAnimation(source: object): Animation {
  const empty = { v: '5.7.0', fr: 30, ip: 0, op: 1, w: 1, h: 1, assets: [], layers: [] };
  return Object.assign(empty, source);
}
