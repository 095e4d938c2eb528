import { useEffect, useState } from 'react';
import { Client4 } from '@/client/client4';
import { CachedImage, useAttempt } from '@/platform/image';
import { ImageCache } from '@/ui/images/image-cache';

/** The picture of a sticker, which stays on the device once it is there. */
export function StickerImage({ id, size = 64 }: { id: string; size?: number }) {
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
  return <CachedImage source={uri ? { uri } : null} style={{ height: size, width: size }} />;
}
