import type { ComponentType, ReactNode, Ref } from 'react';
import type { ImageStyle, StyleProp, View } from 'react-native';

export type RemoteSource = {
  uri?: string;
  headers?: Record<string, string>;
  width?: number;
  height?: number;
  scale?: number;
};
/** An address, a drawn icon, or the number of a bundled picture. */
export type ImageSource = RemoteSource | number;

export type CachedImageProps = {
  source?: ImageSource | null;
  resizeMode?: 'cover' | 'contain' | 'stretch' | 'center' | 'repeat';
  onLoad?: (size: { width: number; height: number }) => void;
  /** Comes once for each source. */
  onError?: (error: unknown) => void;
  blurRadius?: number;
  tintColor?: string;
  /** Shown until the picture is there, and in its place when it cannot be shown. */
  placeholder?: ImageSource;
  style?: StyleProp<ImageStyle>;
  children?: ReactNode;
  testID?: string;
  accessibilityLabel?: string;
  ref?: Ref<View>;
};

export interface ImageModule {
  readonly CachedImage: ComponentType<CachedImageProps>;
  /** Rejects for a picture that cannot be read. */
  getSize(uri: string): Promise<{ width: number; height: number }>;
  /** Fetches a bundled picture together with the code that draws it, so that it shows without a connection too. */
  fetchEarly(picture: number): number;
  /** Asks again for every picture that could not be had. To be called when the connection is back. */
  retryPictures(): void;
  /** Counts how often a missing picture is to be asked for again; whoever loads it does so at each new number. */
  useAttempt(isMissing: boolean): number;
}
