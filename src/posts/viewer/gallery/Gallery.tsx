import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useIntl } from '@/i18n/IntlProvider';
import type { GalleryFile } from '@/posts/files/gallery-files';
import { barHeights } from '@/posts/viewer/gallery/bars';
import { Footer } from '@/posts/viewer/gallery/Footer';
import { GalleryViewer } from '@/posts/viewer/gallery/GalleryViewer';
import { ViewerHeader } from '@/posts/viewer/ViewerHeader';
import { popTopScreen } from '@/shell/navigation/navigation';

export type GalleryProps = { componentId: string; files: readonly GalleryFile[]; index: number };

/** The files of a post over the whole screen. A tap takes the bars away and brings them back. */
export function Gallery({ componentId, files, index: firstIndex }: GalleryProps) {
  const intl = useIntl();
  const [index, setIndex] = useState(firstIndex);
  const [hasBars, setBars] = useState(true);
  const { header } = barHeights(useWindowDimensions());
  const file = files[index];
  const close = () => popTopScreen(componentId);
  const place = { index: index + 1, total: files.length };
  const title = { id: 'mobile.gallery.title', defaultMessage: '{index} of {total}' };

  return (
    <View style={styles.screen}>
      <ViewerHeader
        isShown={hasBars}
        height={header}
        color="#000"
        title={files.length > 1 ? intl.formatMessage(title, place) : undefined}
        onClose={close}
      />
      <GalleryViewer
        files={files}
        initialIndex={firstIndex}
        hasBars={hasBars}
        onPageSelected={setIndex}
        onClose={close}
        onTap={(isVisible) => setBars((before) => isVisible ?? !before)}
      />
      {file && <Footer file={file} isShown={hasBars} onPrepared={() => setBars(true)} />}
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, overflow: 'hidden', backgroundColor: '#000' } });
