import { useEffect, useState } from 'react';
import { Client4 } from '@/client/client4';
import { CachedImage, fetchEarly, useAttempt } from '@/platform/image';
import { ImageCache } from '@/ui/images/image-cache';

const NOT_THERE = fetchEarly(require('../../../assets/images/sticker_icon.png'));

/** The picture of a sticker, which stays on the device once it is there. */
export function StickerImage({ id, size = 64, label }: { id: string; size?: number; label?: string }) {
  const [kept, setKept] = useState<{ id: string; uri: string | null }>();
  const attempt = useAttempt(kept?.uri === null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt asks anew
  useEffect(() => {
    let isWanted = true;
    void ImageCache.cache(`sticker-${id}`, Client4.getStickerImageUrl(id), (uri) => {
      if (isWanted) setKept({ id, uri });
    });
    return () => {
      isWanted = false;
    };
  }, [id, attempt]);
  const uri = kept?.id === id ? kept.uri : null;
  const hasFailed = kept?.id === id && !uri;
  return (
    <CachedImage
      accessibilityLabel={label}
      source={uri ? { uri } : null}
      placeholder={hasFailed ? NOT_THERE : undefined}
      style={{ height: size, width: size }}
    />
  );
}
