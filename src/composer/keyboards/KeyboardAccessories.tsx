import { memo } from 'react';
import { type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { KeyboardToolbarButton } from '@/composer/controls/KeyboardToolbarButton';
import { AttachmentButton } from '@/composer/files/AttachmentButton';
import { offerFiles } from '@/composer/files/check-files';
import { CustomKeyboard } from '@/composer/keyboards/CustomKeyboard';
import type { KeyboardId } from '@/composer/keyboards/ids';
import { readPick } from '@/composer/keyboards/picks';
import type { Keyboards } from '@/composer/keyboards/useKeyboards';
import type { Composer } from '@/composer/useComposer';
import { getTheme } from '@/entities/preferences/selectors';
import { fetchEarly } from '@/platform/image';
import { MAX_FILE_COUNT } from '@/shell/chat/post-box';
import { isOnButton, keepsFocus } from '@/ui/touch/focus';

type ToolbarButton = { id: KeyboardId; text: string; name: ImageSourcePropType };

const PHOTOS: ToolbarButton = {
  id: 'PhotoPicker',
  text: 'Photos',
  name: fetchEarly(require('../../../assets/images/photo_icon.png')),
};
const GIFS_AND_STICKERS: ToolbarButton[] = [
  { id: 'GifPicker', text: 'Gif', name: fetchEarly(require('../../../assets/images/gif_icon.png')) },
  { id: 'StickerPicker', text: 'Stickers', name: fetchEarly(require('../../../assets/images/trending_icon.png')) },
];

type KeyboardAccessoriesProps = {
  input: Composer['draft']['input'];
  screenId: string;
  fileOwner: Composer['attachments']['fileOwner'];
  submitPicked: Composer['sending']['submitPicked'];
  keyboards: Keyboards;
};

/** What stands under the input: the ways to send more than words, and the keyboard that one of them shows. */
export const KeyboardAccessories = memo(function KeyboardAccessories({
  input,
  screenId,
  fileOwner,
  submitPicked,
  keyboards,
}: KeyboardAccessoriesProps) {
  const theme = useSelector(getTheme);
  const { shown, offers, showKeyboardView, resetKeyboardView } = keyboards;
  const showsGifsOrStickers = shown === 'GifPicker' || shown === 'StickerPicker';
  const buttons = showsGifsOrStickers ? GIFS_AND_STICKERS : [PHOTOS];
  const { fileCount, maxFileSize } = fileOwner;

  function onKeyboardItemSelected(keyboardId: string, payload: unknown): void {
    const pick = readPick(keyboardId, payload);
    if (pick?.kind === 'post') void submitPicked(pick.post);
    else if (pick?.kind === 'files') void offerFiles(pick.files, fileOwner);
    else if (pick?.kind === 'tooLarge') fileOwner.onShowFileSizeWarning(pick.fileName);
  }

  function handleResigned(): void {
    if (isOnButton()) input.current?.focus();
    resetKeyboardView();
  }

  return (
    <>
      <View style={styles.row}>
        {offers('PhotoPicker') && !showsGifsOrStickers && (
          <View {...keepsFocus}>
            <AttachmentButton {...fileOwner} />
          </View>
        )}
        {buttons.map(
          ({ id, text, name }) =>
            offers(id) && (
              <KeyboardToolbarButton
                key={id}
                theme={theme}
                iconType="image"
                iconName={name}
                accessibilityLabel={text}
                isActive={shown === id}
                onPress={() => showKeyboardView(id)}
              />
            ),
        )}
      </View>
      <CustomKeyboard
        kbInputRef={input}
        kbComponent={shown}
        kbInitialProps={
          shown === 'PhotoPicker'
            ? { theme, title: 'PhotoKeyboard', fileCount, maxFileSize, maxFileCount: MAX_FILE_COUNT }
            : { theme, title: 'Keyboard', isFullScreen: false }
        }
        onItemSelected={onKeyboardItemSelected}
        onKeyboardResigned={handleResigned}
        screenId={screenId}
      />
    </>
  );
});

const styles = StyleSheet.create({
  // The keyboard below would cover the lower edge of a focus ring. The buttons take taps a little beyond themselves: past
  // the end of the window the browser would scroll the whole screen to them.
  row: { flexDirection: 'row', alignItems: 'center', zIndex: 1, paddingBottom: 2 },
});
