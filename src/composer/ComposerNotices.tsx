import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { FormattedMarkdownText } from '@/markdown/view/FormattedMarkdownText';
import { Text } from '@/platform/text';
import { copyWords } from '@/shell/kept-words';
import { goToScreen } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { readingColumn } from '@/ui/layout/columns';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

// What stands in place of a composer where nothing can be written.

type NoticeProps = { messageId: MessageId; buttonId: MessageId; onPress?: () => void };

function Notice({ messageId, buttonId, onPress }: NoticeProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  return (
    <View style={style.box}>
      <FormattedMarkdownText id={messageId} theme={theme} style={style.text} />
      {onPress && (
        <Touchable onPress={onPress} style={style.button}>
          <FormattedText id={buttonId} style={style.buttonText} />
        </Touchable>
      )}
    </View>
  );
}

/** What was being written when the place closed. */
function KeptWords({ words }: { words: string }) {
  const intl = useIntl();
  const style = getStyleSheet(useSelector(getTheme));
  if (!words.trim()) return null;
  return (
    <View style={style.box}>
      <Text selectable numberOfLines={4} style={[readingColumn, style.words]}>
        {words}
      </Text>
      <Touchable onPress={() => copyWords(intl, words)} style={style.copy}>
        <FormattedText id="mobile.post_info.copy_text" style={style.copyText} />
      </Touchable>
    </View>
  );
}

export const ArchivedNotice = ({ words, onCloseChannel }: { words: string; onCloseChannel?: () => void }) => (
  <>
    <KeptWords words={words} />
    <Notice messageId="archivedChannelMessage" buttonId="center_panel.archived.closeChannel" onPress={onCloseChannel} />
  </>
);

/** For guests, who have to verify themselves first. */
export const LoginNotice = () => (
  <Notice
    messageId="web.root.signup_info"
    buttonId="mobile.components.select_server_view.proceed"
    onPress={() => void goToScreen('VerifyEmailSubmit', ' ')}
  />
);

export function DeactivatedNotice({ words }: { words: string }) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <>
      <KeptWords words={words} />
      <FormattedText id="create_post.deactivated" style={[style.box, style.text]} />
    </>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  box: { alignItems: 'center', padding: 16, borderTopWidth: 1, borderTopColor: colors.layoutDivider },
  text: { ...Typography.Mini, color: colors.textHighlighted, textAlign: 'center' },
  words: { ...Typography.Mini, color: colors.textHighlighted },
  copy: { justifyContent: 'center', minHeight: 40, marginBottom: -8, paddingHorizontal: 16 },
  copyText: { ...Typography.Mini, fontWeight: '700', color: colors.primaryMain },
  button: {
    marginTop: 12,
    minHeight: 40,
    paddingHorizontal: 16,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.primaryMain,
  },
  buttonText: { ...Typography.Mini, fontWeight: '700', color: colors.absoluteWhite },
}));
