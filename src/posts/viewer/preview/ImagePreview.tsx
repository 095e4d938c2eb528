import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSelector } from 'react-redux';
import { canDownloadFilesOnMobile } from '@/entities/general/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Glyph } from '@/platform/icons';
import { Text } from '@/platform/text';
import { Gradient } from '@/platform/widgets/Gradient';
import { FadingBar } from '@/posts/viewer/FadingBar';
import { getFittingSize } from '@/posts/viewer/fitting-size';
import { MediaPager, type MediaPagerHandle } from '@/posts/viewer/pager/MediaPager';
import { AndroidDownloader } from '@/posts/viewer/preview/AndroidDownloader';
import { PreviewPage } from '@/posts/viewer/preview/PreviewPage';
import { ViewerHeader } from '@/posts/viewer/ViewerHeader';
import { dismissModal } from '@/shell/navigation/navigation';
import type { CaptionedFile, Frame, GetItemMeasures } from '@/ui/images/preview-image';
import { Touchable } from '@/ui/touch/Touchable';

/** A drag up or down that is longer than this closes the viewer. */
const CLOSE_DISTANCE = 151;
const HEADER = 48;
const FOOTER = 64;

export type ImagePreviewProps = {
  componentId: string;
  files: readonly CaptionedFile[];
  index: number;
  /** Where the picture was when it was tapped. */
  origin?: Frame;
  getItemMeasures: GetItemMeasures;
};

/** Pictures from texts, links and profiles over the whole screen. */
export function ImagePreview({ files, index: firstIndex, origin, getItemMeasures }: ImagePreviewProps) {
  const intl = useIntl();
  const insets = useSafeAreaInsets();
  const canDownloadFiles = useSelector(canDownloadFilesOnMobile);
  const [index, setIndex] = useState(firstIndex);
  const [hasBars, setBars] = useState(true);
  const [hasDownloader, setDownloader] = useState(false);
  const file = files[index];
  const pager = useRef<MediaPagerHandle>(null);
  const close = () => {
    // The place may have gone meanwhile, or never answer.
    getItemMeasures(index, (measures) => measures && pager.current?.flyTo(measures.origin));
    void dismissModal();
  };

  return (
    <View style={styles.screen}>
      <ViewerHeader
        isShown={hasBars}
        height={HEADER}
        topInset={insets.top}
        color="rgba(0, 0, 0, 0.8)"
        title={`${index + 1}/${files.length}`}
        onClose={close}
      >
        {file && canDownloadFiles && (
          <Touchable
            testID="download-options"
            accessibilityLabel={intl.formatMessage({ id: 'referral.action.more' })}
            onPress={() => setDownloader(!hasDownloader)}
            style={styles.more}
          >
            <Glyph family="ion" name="md-more" size={32} color="#fff" />
          </Touchable>
        )}
      </ViewerHeader>
      <MediaPager
        ref={pager}
        origin={origin}
        count={files.length}
        initialPage={firstIndex}
        closeDistance={CLOSE_DISTANCE}
        getPictureSize={(page, room) => getFittingSize(files[page]?.dimensions ?? {}, room)}
        renderPage={(page, room) => {
          const shown = files[page];
          return shown && <PreviewPage file={shown} room={room} onFullScreen={setBars} />;
        }}
        onPageSelected={setIndex}
        onClose={close}
        onTap={() => {
          setBars(!hasBars);
          setDownloader(false);
        }}
        onKey={() => setBars(true)}
      />
      <FadingBar isShown={hasBars} edge="bottom">
        <Gradient colors={['transparent', '#000']} locations={[0, 0.9]} style={StyleSheet.absoluteFill} />
        <View style={[styles.footer, { paddingBottom: 15 + insets.bottom }]}>
          <Text numberOfLines={1} style={styles.caption}>
            {file?.caption}
          </Text>
        </View>
      </FadingBar>
      {file && hasDownloader && (
        <AndroidDownloader file={file} top={insets.top + HEADER} onDone={() => setDownloader(false)} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden', backgroundColor: '#000' },
  more: { width: 48, height: 44, alignItems: 'center', justifyContent: 'center' },
  footer: { minHeight: FOOTER, justifyContent: 'flex-end', paddingHorizontal: 24, pointerEvents: 'none' },
  caption: { color: '#fff', fontSize: 14 },
});
