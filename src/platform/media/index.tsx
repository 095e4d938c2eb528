import { createAudioPlayer } from 'expo-audio';
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import { toFileUrl } from '../files/paths';
import { originOf } from '../http/session';
import { playerPage, readEvent, seekScript, showScript } from './page';
import type { VideoPlayerProps } from './types';

export { playServiceVideo } from './service-video';
export type * from './types';

/** Plays in a page, which shares the app's cookies and so its session. */
export function VideoPlayer(props: VideoPlayerProps) {
  const { source, paused = false, volume = 1, muted = false, resizeMode: fit = 'contain', style, testID, ref } = props;
  const page = useRef<WebView>(null);
  const [isReady, setReady] = useState(false);
  const url = source.startsWith('/') ? toFileUrl(source) : source;
  const origin = /^https?:/i.test(url) ? originOf(url) : null;

  useEffect(() => {
    if (isReady) page.current?.injectJavaScript(showScript({ source: url, paused, volume, muted, fit }));
  }, [isReady, url, paused, volume, muted, fit]);

  useImperativeHandle(ref, () => ({
    seek: (seconds) => page.current?.injectJavaScript(seekScript(seconds)),
  }));

  function handleEvent(text: string) {
    const event = readEvent(text);
    if (event?.name === 'loadStart') props.onLoadStart?.();
    if (event?.name === 'load') props.onLoad?.({ duration: event.seconds });
    if (event?.name === 'progress') props.onProgress?.({ currentTime: event.seconds });
    if (event?.name === 'end') props.onEnd?.();
    if (event?.name === 'error') props.onError?.(new Error(event.text));
  }

  return (
    <WebView
      ref={page}
      testID={testID}
      // A page may read files, or the cookies of a server, only as a part of the same place.
      source={{ html: playerPage, baseUrl: origin ? `${origin}/` : 'file:///' }}
      originWhitelist={['*']}
      allowFileAccess={!origin}
      allowFileAccessFromFileURLs={!origin}
      mediaPlaybackRequiresUserAction={false}
      scrollEnabled={false}
      pointerEvents="none"
      onLoadEnd={() => setReady(true)}
      onMessage={({ nativeEvent }) => handleEvent(nativeEvent.data)}
      style={[styles.player, style]}
    />
  );
}

export function playSound(uri: string): void {
  const player = createAudioPlayer({ uri });
  player.addListener('playbackStatusUpdate', ({ didJustFinish }) => {
    if (didJustFinish) player.remove();
  });
  player.play();
}

const styles = StyleSheet.create({ player: { backgroundColor: 'transparent' } });
