import { useEffect, useState } from 'react';
import { ActivityIndicator, PixelRatio, StyleSheet, View } from 'react-native';
import type { MessageId } from '@/i18n/formatter';
import { CachedImage, retryPictures, useAttempt } from '@/platform/image';
import { MAX_SCALE, type Size } from '@/posts/viewer/pager/movement';
import { FormattedText } from '@/ui/FormattedText';
import { ImageCache } from '@/ui/images/image-cache';
import { Touchable } from '@/ui/touch/Touchable';

const BROKEN = require('../../../assets/images/broken-image.png');

type ViewerImageProps = {
  uri: string;
  /** Gives the kept file its extension. */
  name: string;
  size: Size;
  /** False for the pages beside the one that shows. */
  isActive?: boolean;
};

/** The pictures beside it are drawn, too, and a phone has no room for three much larger ones. */
const MOST_DOTS = 8_000_000;
/** Some phones draw nothing longer. */
const LONGEST = 4096;

/** The phone loads no more dots than it is asked for. These are enough for a picture that is enlarged to be read. */
function getDots({ width, height }: Size): Size {
  const enlarged = MAX_SCALE * PixelRatio.get();
  const scale = Math.min(enlarged, Math.sqrt(MOST_DOTS / (width * height)), LONGEST / Math.max(width, height));
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}

type Outcome = { uri: string; file: string } | { uri: string; problem: MessageId };

/** A picture as large as the viewer allows, from the copy that the post has loaded already. */
export function ViewerImage({ uri, name, size, isActive = true }: ViewerImageProps) {
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  const [isDrawn, setDrawn] = useState(false);
  const shown = outcome?.uri === uri ? outcome : null;
  const problem = shown && 'problem' in shown ? shown.problem : null;
  const attempt = useAttempt(problem !== null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt asks anew
  useEffect(() => {
    let isWanted = true;
    setOutcome(null);
    void ImageCache.cache(name, uri).then((file) => {
      if (isWanted) setOutcome(file ? { uri, file } : { uri, problem: 'mobile.downloader.failed_title' });
    });
    return () => {
      isWanted = false;
    };
  }, [uri, name, attempt]);

  if (problem) {
    return (
      <View style={styles.problem}>
        <CachedImage source={BROKEN} style={styles.broken} />
        <FormattedText id={problem} style={styles.text} />
        <Touchable focusable={isActive} onPress={retryPictures}>
          <FormattedText id="mobile.post.failed_retry" style={[styles.text, styles.retry]} />
        </Touchable>
      </View>
    );
  }
  return (
    <View style={[size, styles.middle]}>
      {!isDrawn && <ActivityIndicator size="large" color="#fff" />}
      {shown && 'file' in shown && (
        <CachedImage
          accessibilityLabel={name}
          source={{ uri: shown.file, ...getDots(size) }}
          resizeMode="contain"
          onLoad={() => setDrawn(true)}
          onError={() => setOutcome({ uri, problem: 'gallery.unsuppored' })}
          style={[StyleSheet.absoluteFill, size]}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  middle: { alignItems: 'center', justifyContent: 'center' },
  problem: { alignItems: 'center', gap: 12, padding: 24 },
  broken: { width: 48, height: 48 },
  text: { color: '#fff', fontSize: 16, textAlign: 'center' },
  retry: { textDecorationLine: 'underline' },
});
