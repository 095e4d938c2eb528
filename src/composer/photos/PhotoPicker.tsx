import { useState } from 'react';
import { ActivityIndicator, Animated, useWindowDimensions, View } from 'react-native';
import { useSelector } from 'react-redux';
import { EventEmitter } from '@/common/events';
import { PaperPlaneIcon } from '@/composer/controls/PaperPlaneIcon';
import { type FileOwner, offerFiles } from '@/composer/files/check-files';
import { PhotoButtons } from '@/composer/files/PhotoButtons';
import { KeyboardConstants } from '@/composer/keyboards/ids';
import type { KeyboardProps } from '@/composer/keyboards/keyboards';
import { useCameraRoll } from '@/composer/photos/useCameraRoll';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { reportPick } from '@/platform/customKeyboards';
import { CachedImage } from '@/platform/image';
import type { PickedFile } from '@/platform/pickers/types';
import { Text } from '@/platform/text';
import { arrowKeys } from '@/platform/touch/arrow-keys';
import { FormattedText } from '@/ui/FormattedText';
import { readingColumn } from '@/ui/layout/columns';
import { List } from '@/ui/lists/List';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const COLUMNS = 3;
const GAP = 2;
const BAR_HEIGHT = 72;
/** By then the list has scrolled the bar away. */
const BAR_SCROLL = 36;

/** The keyboard with the pictures of the device. Several are chosen and sent together. */
export function PhotoPicker({ fileCount = 0, maxFileSize = Number.POSITIVE_INFINITY, maxFileCount }: KeyboardProps) {
  const intl = useIntl();
  const style = getStyleSheet(useSelector(getTheme));
  const { images, hasMore, loadMore } = useCameraRoll();
  const [selected, setSelected] = useState<readonly string[]>([]);
  const [scrolled] = useState(() => new Animated.Value(0));
  const size = Math.min(useWindowDimensions().width, readingColumn.maxWidth) / COLUMNS - GAP;

  const owner: FileOwner = {
    fileCount,
    maxFileSize,
    maxFileCount,
    uploadFiles: (files) => reportPick(KeyboardConstants.photoPicker, files),
    onShowFileMaxWarning: () => EventEmitter.emit('fileMaxWarning'),
    onShowFileSizeWarning: (error) =>
      reportPick(KeyboardConstants.photoPicker, { error, callBack: 'onShowFileSizeWarning' }),
  };

  const toggle = ({ uri }: PickedFile) =>
    setSelected((before) => (before.includes(uri) ? before.filter((other) => other !== uri) : [...before, uri]));

  function send(): void {
    void offerFiles(
      images.filter(({ uri }) => selected.includes(uri)),
      owner,
    );
    setSelected([]);
  }

  return (
    <View style={style.keyboard}>
      <Animated.View
        style={[
          style.bar,
          {
            height: scrolled.interpolate({
              inputRange: [0, BAR_SCROLL],
              outputRange: [BAR_HEIGHT, 0],
              extrapolate: 'clamp',
            }),
          },
        ]}
      >
        <PhotoButtons {...owner} />
      </Animated.View>
      <List
        {...arrowKeys}
        testID="camera-roll"
        data={images}
        extraData={selected}
        keyExtractor={({ uri }) => uri}
        numColumns={COLUMNS}
        renderItem={({ item }) => (
          <Photo photo={item} size={size} position={selected.indexOf(item.uri) + 1} onPress={() => toggle(item)} />
        )}
        onScroll={({ nativeEvent }) => scrolled.setValue(nativeEvent.contentOffset.y)}
        scrollEventThrottle={16}
        onEndReached={loadMore}
        onEndReachedThreshold={0.5}
        ListFooterComponent={hasMore ? <MorePhotos /> : null}
        style={style.grid}
      />
      {selected.length > 0 && (
        <Touchable
          testID="send-photos"
          accessibilityLabel={intl.formatMessage({ id: 'mobile.push_notification_reply.button' })}
          onPress={send}
          style={style.send}
        >
          <PaperPlaneIcon width={20} height={18} color="white" />
        </Touchable>
      )}
    </View>
  );
}

type PhotoProps = { photo: PickedFile; size: number; position: number; onPress: () => void };

function Photo({ photo, size, position, onPress }: PhotoProps) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <Touchable
      testID="photo"
      accessibilityLabel={photo.fileName}
      accessibilityState={{ selected: position > 0 }}
      aria-pressed={position > 0}
      onPress={onPress}
      style={{ width: size, height: size, margin: GAP / 2 }}
    >
      <CachedImage source={{ uri: photo.uri }} style={{ width: size, height: size }} />
      {position > 0 && (
        <View style={style.selected}>
          <Text style={style.position}>{position}</Text>
        </View>
      )}
    </Touchable>
  );
}

function MorePhotos() {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  return (
    <View style={style.footer}>
      <ActivityIndicator color={theme.colors.textMuted} />
      <FormattedText id="mobile.loading_photos" defaultMessage="Loading more photos..." style={style.footerText} />
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  keyboard: { flex: 1, backgroundColor: colors.layoutTop },
  bar: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  grid: { ...readingColumn, flex: 1 },
  selected: {
    position: 'absolute',
    width: '100%',
    height: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.overlay,
  },
  position: { ...Typography.Large, fontWeight: '700', color: 'white' },
  send: {
    position: 'absolute',
    right: 16,
    bottom: 16,
    width: 48,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryMain,
  },
  footer: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, height: 50 },
  footerText: { ...Typography.Mini, color: colors.textMuted },
}));
