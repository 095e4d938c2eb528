import type { ComponentType, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export type VideoPlayerHandle = { seek(seconds: number): void };

/** All times are seconds. The player has no controls of its own. */
export type VideoPlayerProps = {
  /** A path on this device or an address; the server's own videos play with the session. */
  source: string;
  paused?: boolean;
  /** From 0 to 1. */
  volume?: number;
  muted?: boolean;
  resizeMode?: 'contain' | 'cover';
  onLoadStart?: () => void;
  onLoad?: (event: { duration: number }) => void;
  onProgress?: (event: { currentTime: number }) => void;
  onEnd?: () => void;
  onError?: (error: unknown) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  ref?: Ref<VideoPlayerHandle>;
};

export interface MediaModule {
  readonly VideoPlayer: ComponentType<VideoPlayerProps>;
  /** Plays a video of the video service inside the app. Rejects with a reason that can be shown. */
  playServiceVideo(options: { apiKey: string; videoId: string; autoplay: boolean; startTime: number }): Promise<void>;
  playSound(uri: string): void;
}
