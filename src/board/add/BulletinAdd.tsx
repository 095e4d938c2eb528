import { useEffect, useRef, useState } from 'react';
import { ScrollView, TextInput, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { TopicPicker, type TopicPickerHandle } from '@/board/add/TopicPicker';
import type { Dispatch } from '@/client/actions/types';
import { EventEmitter } from '@/common/events';
import { ComposerFrame } from '@/composer/ComposerFrame';
import { useDraft } from '@/composer/composer-text';
import { PhotoButtons } from '@/composer/files/PhotoButtons';
import {
  changeBulletinTitle,
  closeBulletin,
  endBulletin,
  getNewBulletinTitle,
  openBulletin,
  takeBackBulletin,
} from '@/composer/new-bulletin';
import { useComposer } from '@/composer/useComposer';
import { getCurrentChannelId, getCurrentUser } from '@/entities/base';
import { getChannelOrTopic } from '@/entities/channels/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { isGuest } from '@/entities/users/helpers';
import { useIntl } from '@/i18n/IntlProvider';
import { ComposerInput, KeyboardBar } from '@/platform/keyboard';
import { isAtDesk } from '@/platform/touch/at-desk';
import { NEW_BULLETIN } from '@/shell/chat/drafts';
import { popTopScreen } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { readingColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { CompanyVerificationPrompt } from '@/ui/placeholders/CompanyVerificationPrompt';
import { globalStylesWithTheme, Typography } from '@/ui/styles/global-styles';
import { getKeyboardAppearanceFromTheme, makeStyleSheetFromTheme, useNavigatorStyles } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

/** The page is on its way in until then. */
const SHEET_DELAY = 200;

/** Where a bulletin is written: a title, what else there is to say, and the topic that it goes to. */
export function BulletinAdd({ componentId }: { componentId: string }) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const topicPicker = useRef<TopicPickerHandle>(null);
  const dispatch = useDispatch<Dispatch>();
  const isUserGuest = isGuest(useSelector(getCurrentUser));
  const title = useSelector(getNewBulletinTitle);
  const [topicId, setTopicId] = useState('');
  const topic = useSelector((state: StoreState) => getChannelOrTopic(state, topicId));
  const channelId = topic?.id ?? '';
  const currentChannelId = useSelector(getCurrentChannelId);
  const place = { channelId: channelId || currentChannelId, rootId: NEW_BULLETIN };
  const { text, files } = useDraft(place);
  const composer = useComposer({
    channelId,
    text: { ...text, clear: () => [endBulletin()] },
    files,
    draft: place,
    screenId: componentId,
    title,
    onRefused: (message) =>
      dispatch(
        takeBackBulletin(
          title,
          message,
          files.filter((file) => !file.failed),
        ),
      ),
    reportsTyping: false,
  });
  const { draft, attachments, sending, settings } = composer;
  useNavigatorStyles(componentId, theme);

  useEffect(() => {
    dispatch(openBulletin());
    const timer = setTimeout(() => topicPicker.current?.handlePress(), SHEET_DELAY);
    return () => {
      clearTimeout(timer);
      dispatch(closeBulletin());
    };
  }, [dispatch]);
  // The bulletin is on its way.
  useEffect(() => EventEmitter.on('scroll-to-bottom', () => popTopScreen(componentId)), [componentId]);

  if (isUserGuest) return <CompanyVerificationPrompt />;

  const handleTitleChange = (next: string) => {
    draft.checkMessageLength(next);
    dispatch(changeBulletinTitle(next));
  };
  const onPost = () => {
    if (topic) sending.handleSendMessage();
    else topicPicker.current?.handlePress();
  };

  const inputProps = {
    placeholderTextColor: theme.colors.textDisabled,
    editable: !settings.channelIsReadOnly,
    disableFullscreenUI: true,
    keyboardAppearance: getKeyboardAppearanceFromTheme(theme),
    submitBehavior: 'newline',
    underlineColorAndroid: 'transparent',
  } as const;
  const titleHint = intl.formatMessage({ id: 'bulletin.add.title' });
  const bodyHint = intl.formatMessage({ id: 'bulletin.add.description' });
  return (
    <View style={style.page}>
      <ThemedStatusBar />
      <ScrollView style={style.words} contentContainerStyle={style.content} keyboardShouldPersistTaps="handled">
        <ComposerFrame composer={composer} isBulletin>
          <ComposerInput
            {...inputProps}
            ref={draft.input}
            testID="bulletin-title"
            accessibilityLabel={titleHint}
            placeholder={titleHint}
            value={title}
            onChangeText={handleTitleChange}
            onPasteFiles={attachments.handlePasteFiles}
            style={[readingColumn, style.input, style.title]}
          />
          <TextInput
            {...inputProps}
            testID="bulletin-body"
            accessibilityLabel={bodyHint}
            placeholder={bodyHint}
            multiline
            textAlignVertical="top"
            value={draft.value}
            onChangeText={(next) => draft.handleTextChange(next)}
            onSelectionChange={draft.handlePostDraftSelectionChanged}
            style={[readingColumn, style.input, style.body, isAtDesk() && growing]}
          />
        </ComposerFrame>
      </ScrollView>
      <KeyboardBar style={[readingColumn, style.bar]}>
        {settings.canUploadFiles && files.length === 0 && <PhotoButtons {...attachments.fileOwner} />}
        <View style={style.row}>
          <TopicPicker
            ref={topicPicker}
            channel={topic}
            onChoose={({ id }) => setTopicId(id)}
            onSelectChannel={() => draft.focus()}
          />
          <CreatePostButton disabled={title.trim() === '' || !sending.isSendButtonEnabled} onPress={onPost} />
        </View>
      </KeyboardBar>
    </View>
  );
}

function CreatePostButton({ disabled, onPress }: { disabled: boolean; onPress: () => void }) {
  const styles = globalStylesWithTheme(useSelector(getTheme));
  return (
    <Touchable
      testID="bulletin-post"
      disabled={disabled}
      onPress={onPress}
      style={[disabled ? styles.signupButtonDisabeld : styles.signupButton, { height: 36, paddingHorizontal: 16 }]}
    >
      <FormattedText
        id="search_header.results"
        style={disabled ? styles.signupButtonTextDisabled : styles.signupButtonText}
      />
    </Touchable>
  );
}

// Beside a photo only a few lines of the words would be seen in a high window.
const growing: object = { fieldSizing: 'content' };

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  page: { flex: 1, backgroundColor: colors.layoutTop },
  input: { color: colors.textHighlighted, outlineStyle: 'solid', outlineWidth: 0, paddingHorizontal: 24 },
  title: { ...Typography.Regular, fontWeight: '700', paddingVertical: 12 },
  body: { ...Typography.Small, flexGrow: 1, minHeight: 120, paddingVertical: 8 },
  // Above the keyboard of a phone held sideways there is no room for the bar too, which comes back when that closes.
  words: { minHeight: 80 },
  content: { flexGrow: 1 },
  row: { alignItems: 'center', flexDirection: 'row', gap: 12 },
  bar: {
    borderTopColor: colors.layoutDivider,
    borderTopWidth: 1,
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
}));
