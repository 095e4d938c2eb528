import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { openURL } from '@/platform/linking';
import { copyText, share } from '@/platform/sharing';
import { Text } from '@/platform/text';
import { flashMessage } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

async function copyLink(link: string): Promise<void> {
  await copyText(link);
  flashMessage(General.FEEDBACK_TYPES.SUCCESS, '', link, 'mobile.flash_message.yess');
}

const ACTIONS = [
  {
    id: 'referral.action.sms',
    icon: 'email-send-regular',
    act: (link: string) => openURL(`sms:?body=${encodeURIComponent(link)}`),
  },
  { id: 'referral.action.copy.link', icon: 'link-hyperlink-diagonal', act: copyLink },
  { id: 'referral.action.more', icon: 'more-menu-horizontal', act: (message: string) => share({ message }) },
] as const;

/** Ways to hand on the link to the app. */
export function ReferralShareOptions({ appDownloadLink }: { appDownloadLink: string }) {
  const intl = useIntl();
  const showError = useErrorFlash();
  const theme = useSelector(getTheme);
  const { headerV2, description } = globalStylesWithTheme(theme);
  const style = getStyleSheet(theme);
  return (
    <View style={{ margin: 8 }}>
      <FormattedText id="referral.share.title" accessibilityRole="header" style={headerV2} />
      <FormattedText id="referral.share.description" style={description} />
      <View style={style.row}>
        {ACTIONS.map(({ id, icon, act }) => {
          const label = intl.formatMessage({ id });
          return (
            <Touchable
              key={id}
              accessibilityLabel={label}
              onPress={() => void act(appDownloadLink).catch(showError)}
              style={style.action}
            >
              <View style={style.circle}>
                <AmbrellIcon name={icon} size={20} color={theme.colors.textHighlighted} />
              </View>
              <Text style={style.label}>{label.toUpperCase()}</Text>
            </Touchable>
          );
        })}
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { flexDirection: 'row', justifyContent: 'space-between', marginVertical: 16 },
  action: { flex: 1, alignItems: 'center', gap: 8 },
  circle: {
    width: 48,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.layoutBottom,
  },
  label: { fontSize: 12, lineHeight: 18, color: colors.textMuted, textAlign: 'center' },
}));
