import { StyleSheet } from 'react-native';
import type { CachedImageProps } from './types';

/** How a picture fills its frame, in the words of the browser and of the phone's library. */
export const FITS = {
  cover: 'cover',
  contain: 'contain',
  stretch: 'fill',
  center: 'scale-down',
  repeat: 'none',
} as const;

/** The outer view takes the style but for what only the picture itself understands. */
export function splitStyle(props: Pick<CachedImageProps, 'style' | 'resizeMode' | 'tintColor'>) {
  const { resizeMode, tintColor, ...view } = StyleSheet.flatten(props.style) ?? {};
  return {
    view,
    resizeMode: props.resizeMode ?? (resizeMode === 'none' ? 'center' : resizeMode),
    tintColor: props.tintColor ?? (typeof tintColor === 'string' ? tintColor : undefined),
  };
}
