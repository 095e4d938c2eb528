import { useEffect, useRef, useState } from 'react';
import { TextInput, View } from 'react-native';
import { useSelector } from 'react-redux';
import { TopicPicker, type TopicPickerHandle } from '@/board/add/TopicPicker';
import { EventEmitter } from '@/common/events';
import { LoginNotice } from '@/composer/ComposerNotices';
import { useOwnText } from '@/composer/composer-text';
import { useComposer } from '@/composer/useComposer';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { insets } from '@/platform/device';
import { ComposerInput, KeyboardBar } from '@/platform/keyboard';
import { popTopScreen } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { readingColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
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
  const topic = useRef<TopicPickerHandle>(null);
  const [channelId, setChannelId] = useState('');
  const [title, setTitle] = useState('');
  const composer = useComposer({ channelId, text: useOwnText(), title, reportsTyping: false });
  const { checkMessageLength, channelIsReadOnly, focus } = composer;
  useNavigatorStyles(componentId, theme);

  useEffect(() => {
    const timer = setTimeout(() => topic.current?.handlePress(), SHEET_DELAY);
    return () => clearTimeout(timer);
  }, []);
  // The bulletin is on its way.
  useEffect(() => EventEmitter.on('scroll-to-bottom', () => popTopScreen(componentId)), [componentId]);

  if (composer.currentUserIsGuest) return <LoginNotice />;

  const handleTitleChange = (next: string) => {
    checkMessageLength(next);
    setTitle(next);
  };
  const onPost = () => {
    if (topic.current?.getChannel()) composer.handleSendMessage();
    else topic.current?.handlePress();
  };

  const inputProps = {
    placeholderTextColor: theme.colors.textDisabled,
    editable: !channelIsReadOnly,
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
      <ComposerInput
        {...inputProps}
        ref={composer.input}
        testID="bulletin-title"
        accessibilityLabel={titleHint}
        placeholder={titleHint}
        value={title}
        onChangeText={handleTitleChange}
        style={[readingColumn, style.input, style.title]}
      />
      <TextInput
        {...inputProps}
        testID="bulletin-body"
        accessibilityLabel={bodyHint}
        placeholder={bodyHint}
        multiline
        textAlignVertical="top"
        value={composer.value}
        onChangeText={(next) => composer.handleTextChange(next)}
        onSelectionChange={composer.handlePostDraftSelectionChanged}
        style={[readingColumn, style.input, style.body]}
      />
      {/* The photo of the bulletin stands here, and above the bar the buttons to pick one. */}
      <KeyboardBar style={[readingColumn, style.bar]}>
        <TopicPicker
          ref={topic}
          onChange={(channel) => {
            setChannelId(channel.id);
            focus();
          }}
        />
        <CreatePostButton disabled={title === ''} onPress={onPost} />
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
        defaultMessage="Post"
        style={disabled ? styles.signupButtonTextDisabled : styles.signupButtonText}
      />
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  page: { flex: 1, backgroundColor: colors.layoutTop },
  input: { color: colors.textHighlighted, outlineStyle: 'solid', outlineWidth: 0, paddingHorizontal: 24 },
  title: { ...Typography.Regular, fontWeight: '700', paddingVertical: 12 },
  body: { ...Typography.Small, flex: 1, paddingVertical: 8 },
  bar: {
    alignItems: 'center',
    borderTopColor: colors.layoutDivider,
    borderTopWidth: 1,
    flexDirection: 'row',
    gap: 12,
    paddingBottom: 8 + insets.bottom,
    paddingHorizontal: 16,
    paddingTop: 8,
  },
}));
