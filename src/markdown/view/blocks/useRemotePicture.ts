import { useEffect, useState } from 'react';
import type { ImageDimensions } from '@/client/records';
import { getSize, useAttempt } from '@/platform/image';
import { ImageCache } from '@/ui/images/image-cache';

interface Loaded {
  source: string;
  uri: string | null;
  width: number;
  height: number;
  failed: boolean;
}

/** Fetches a picture of a message, and measures it when the message does not tell its size. */
export function useRemotePicture(source: string, metadata?: ImageDimensions) {
  const [loaded, setLoaded] = useState<Loaded>();
  const isSizeKnown = Boolean(metadata?.width);
  const attempt = useAttempt(loaded !== undefined && (loaded.failed || !loaded.uri));

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt asks anew
  useEffect(() => {
    let isWanted = true;

    async function load() {
      const picture: Loaded = { source, uri: await ImageCache.cache(null, source), width: 0, height: 0, failed: false };
      if (!isSizeKnown) {
        try {
          Object.assign(picture, picture.uri && (await getSize(picture.uri)));
        } catch {
          // What cannot be measured cannot be shown.
        }
      }
      picture.failed = !picture.uri || (!isSizeKnown && (!picture.width || !picture.height));
      if (isWanted) setLoaded(picture);
    }

    void load();
    return () => {
      isWanted = false;
    };
  }, [source, isSizeKnown, attempt]);

  const current = loaded?.source === source ? loaded : undefined;
  return {
    uri: current?.uri ?? null,
    width: metadata?.width || (current?.width ?? 0),
    height: metadata?.height || (current?.height ?? 0),
    failed: current?.failed ?? false,
  };
}
