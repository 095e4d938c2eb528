import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { toViewUrl } from '../files/index.web';
import type { VideoPlayerProps } from './types';

export { playServiceVideo } from './service-video';
export type * from './types';

export function VideoPlayer(props: VideoPlayerProps) {
  const { source, paused = false, volume = 1, muted = false, resizeMode = 'contain', style, testID, ref } = props;
  const video = useRef<HTMLVideoElement>(null);
  const latest = useRef(props);
  const [shown, setShown] = useState({ source: '', url: '' });
  const url = shown.source === source ? shown.url : '';

  useEffect(() => {
    latest.current = props;
  });

  useEffect(() => {
    let isWanted = true;
    toViewUrl(source).then(
      (next) => isWanted && setShown({ source, url: next }),
      (error: unknown) => isWanted && latest.current.onError?.(error),
    );
    return () => {
      isWanted = false;
    };
  }, [source]);

  useEffect(() => {
    if (video.current) video.current.volume = volume;
  }, [volume]);

  useEffect(() => {
    if (!url) return;
    if (paused) {
      video.current?.pause();
      return;
    }
    // After a failure it would stay as it is.
    if (video.current?.error) video.current.load();
    video.current?.play().catch((error: unknown) => {
      // A pause ends a start that is under way, and what cannot be played is told by the element itself.
      if (error instanceof Error && error.name === 'NotAllowedError') latest.current.onError?.(error);
    });
  }, [paused, url]);

  useImperativeHandle(ref, () => ({
    seek: (seconds) => {
      if (video.current) video.current.currentTime = seconds;
    },
  }));

  return (
    <View style={[styles.player, style]} testID={testID}>
      <video
        ref={video}
        src={url || undefined}
        muted={muted}
        playsInline
        preload="metadata"
        onLoadStart={() => props.onLoadStart?.()}
        onLoadedMetadata={({ currentTarget: { duration } }) =>
          // Some recordings do not say how long they are.
          props.onLoad?.({ duration: Number.isFinite(duration) ? duration : 0 })
        }
        onTimeUpdate={({ currentTarget: { currentTime } }) => props.onProgress?.({ currentTime })}
        onEnded={() => props.onEnd?.()}
        onError={({ currentTarget: { error } }) => props.onError?.(error)}
        style={{ width: '100%', height: '100%', objectFit: resizeMode }}
      />
    </View>
  );
}

export function playSound(uri: string): void {
  toViewUrl(uri)
    .then((url) => new Audio(url).play())
    .catch(() => {
      // A page that nobody has touched yet may not make a sound.
    });
}

const styles = StyleSheet.create({ player: { overflow: 'hidden' } });
