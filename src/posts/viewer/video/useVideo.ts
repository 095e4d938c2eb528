import { useEffect, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { EventEmitter } from '@/common/events';
import { useIntl } from '@/i18n/IntlProvider';
import type { VideoPlayerHandle } from '@/platform/media/types';
import { showPlaybackFailedAlert } from '@/posts/files/alerts';

/** A video that stands still at first, and whenever the app is left. All times are seconds. */
export function useVideo({ rewinds, onEnd }: { rewinds?: boolean; onEnd?: () => void } = {}) {
  const intl = useIntl();
  const player = useRef<VideoPlayerHandle>(null);
  const [isPaused, setPaused] = useState(true);
  const [isEnded, setEnded] = useState(false);
  const [isSliding, setSliding] = useState(false);
  const [duration, setDuration] = useState<number | null>(null);
  const [current, setCurrent] = useState(0);

  useEffect(() => {
    const pause = () => setPaused(true);
    const stop = EventEmitter.on('stop-video-playback', pause);
    const leaving = AppState.addEventListener('change', (state) => state !== 'active' && pause());
    return () => {
      stop();
      leaving.remove();
    };
  }, []);

  const seek = (seconds: number) => {
    player.current?.seek(seconds);
    setCurrent(seconds);
    setSliding(false);
    setEnded(false);
  };

  return {
    isPaused,
    isEnded,
    /** Somebody holds the slider. */
    isSliding,
    isLoading: duration === null,
    duration: duration ?? 0,
    current,
    seek,
    slide: (seconds: number) => {
      setSliding(true);
      setCurrent(seconds);
    },
    /** Plays, pauses, or begins anew. */
    press: () => {
      if (isEnded) seek(0);
      setPaused(!isPaused);
    },
    playerProps: {
      ref: player,
      paused: isPaused,
      onLoad: (event: { duration: number }) => setDuration(event.duration),
      onProgress: ({ currentTime }: { currentTime: number }) => {
        if (!isSliding) setCurrent(currentTime);
      },
      onEnd: () => {
        setPaused(true);
        if (rewinds) seek(0);
        else setEnded(true);
        onEnd?.();
      },
      onError: () => {
        setPaused(true);
        showPlaybackFailedAlert(intl);
      },
    },
  };
}
