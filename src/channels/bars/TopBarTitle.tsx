import type { ReactNode } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useProfileNavigation } from '@/channels/bars/useProfileNavigation';
import { getChatBadgeCount } from '@/channels/list/conversation-sections';
import { formatUnreadCount } from '@/channels/list/unread-count';
import { General } from '@/client/constants/general';
import { usePreventDoubleTap } from '@/common/timing';
import { getCurrentCompanyTeamId, getCurrentUser, getTeam } from '@/entities/base';
import { getTheme } from '@/entities/preferences/selectors';
import { isUnknownDomain } from '@/entities/users/helpers';
import type { MessageId } from '@/i18n/formatter';
import { type IntlShape, useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { goToScreen } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { TeamIcon } from '@/ui/images/TeamIcon';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const BUTTON = 48;
/** What the row leaves free, and what its buttons and its spacing take from the texts. */
const ROW_MARGIN = 32;
const TEXT_MARGIN = 124 + BUTTON;

/** The title of the board tabs: the standing of the user's company, and the ways to the chat and to the own profile. */
export function TopBarTitle() {
  const intl = useIntl();
  const style = getStyleSheet(useSelector(getTheme));
  const { width } = useWindowDimensions();
  const currentUser = useSelector(getCurrentUser);
  const companyTeamId = useSelector(getCurrentCompanyTeamId);
  const companyTeam = useSelector((state: StoreState) => getTeam(state, companyTeamId));
  const displayName = companyTeam?.display_name ?? '';
  const { goToMyProfile, goToCompanyProfile } = useProfileNavigation(currentUser, { id: companyTeamId, displayName });

  const badgeCount = useSelector(getChatBadgeCount);
  const conversations = intl.formatMessage({ id: 'mobile.channel_list.dms' });
  const goToChat = usePreventDoubleTap(
    () =>
      void goToScreen('PublicChannelList', conversations, {
        selectedSegment: General.SEGMENTS.DIRECT_MESSAGES,
      }),
  );

  const renderCompany = (icon: ReactNode, title: string, descriptionId: MessageId) => (
    <>
      <View style={style.icon}>{icon}</View>
      <View style={{ flexShrink: 1, maxWidth: width - TEXT_MARGIN }}>
        <Text numberOfLines={1} style={style.title}>
          {title}
        </Text>
        <Text numberOfLines={1} style={style.description}>
          {intl.formatMessage({ id: descriptionId })}
        </Text>
      </View>
    </>
  );
  const glyph = (name: string) => <AmbrellIcon name={name} size={32} style={style.glyph} />;

  function renderStanding() {
    if (isUnknownDomain(currentUser)) {
      const title = intl.formatMessage({ id: 'mobile.verifying_domain' });
      return (
        <View style={style.company}>{renderCompany(glyph('timer-regular'), title, 'mobile.verifying_company')}</View>
      );
    }
    if (!companyTeamId) {
      const title = intl.formatMessage({ id: 'mobile.no_company' });
      return <View style={style.company}>{renderCompany(glyph('briefcase'), title, 'mobile.unverified_company')}</View>;
    }
    const picture = (
      <>
        <TeamIcon
          teamId={companyTeamId}
          lastIconUpdate={companyTeam?.last_team_icon_update}
          styleContainer={style.team}
          styleImage={style.teamPicture}
        />
        <View style={style.dot} />
      </>
    );
    const company = renderCompany(picture, displayName, 'mobile.verified_company');
    return (
      <Touchable onPress={goToCompanyProfile} testID="my-company" style={style.company}>
        {company}
      </Touchable>
    );
  }

  const button = (testID: string, label: string, icon: string, onPress: () => void, badge?: ReactNode) => (
    <Touchable onPress={onPress} accessibilityLabel={label} testID={testID} style={style.icon}>
      <AmbrellIcon name={icon} size={24} style={style.glyph} />
      {badge}
    </Touchable>
  );

  return (
    <View style={[style.row, { width: width - ROW_MARGIN }]}>
      {renderStanding()}
      {button(
        'open-chat',
        [conversations, getNews(intl, badgeCount)].filter(Boolean).join(', '),
        'chat-bubble-circle-regular',
        goToChat,
        <ChatBadge count={badgeCount} />,
      )}
      {button(
        'my-profile',
        intl.formatMessage({ id: 'mobile.routes.user_profile' }),
        'user-single-regular',
        goToMyProfile,
      )}
    </View>
  );
}

/** What the badge of the chat says in words. */
function getNews({ formatMessage }: IntlShape, count: number): string {
  if (!count) return '';
  const text = formatMessage({ id: 'posts_view.newMsg' });
  return count > 0 ? `${text}: ${formatUnreadCount(count)}` : text;
}

/** The number of mentions, or a dot for other new messages. */
function ChatBadge({ count }: { count: number }) {
  const style = getStyleSheet(useSelector(getTheme));
  if (!count) return null;
  if (count < 0) return <View testID="chat-badge" style={[style.dot, style.newMessages]} />;
  return (
    <View testID="chat-badge" style={style.mentions}>
      <Text style={style.mentionCount}>{formatUnreadCount(count)}</Text>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    // Beside the buttons of a phone that is held sideways the bar is less wide than the window.
    maxWidth: '100%',
    zIndex: 10,
    backgroundColor: colors.layoutTop,
  },
  company: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  // The bar is lower than they are and would cut the ring of the focus.
  icon: { width: BUTTON, height: BUTTON, alignItems: 'center', justifyContent: 'center', outlineOffset: -4 },
  glyph: { color: colors.textDisabled },
  team: { width: 32, height: 32, borderRadius: 16 },
  teamPicture: { borderRadius: 16, borderColor: colors.layoutTop },
  dot: {
    position: 'absolute',
    top: 8,
    right: 8,
    width: 8,
    height: 8,
    borderRadius: 4,
    backgroundColor: colors.stateNegative,
  },
  newMessages: { top: 10, right: 10 },
  mentions: {
    position: 'absolute',
    top: 4,
    right: 4,
    minWidth: 18,
    height: 18,
    borderRadius: 9,
    paddingHorizontal: 4,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.stateNegative,
  },
  mentionCount: { fontSize: 11, lineHeight: 14, fontWeight: '700', color: colors.absoluteWhite },
  title: { ...Typography.Small, fontWeight: '700', color: colors.textHighlighted },
  description: { ...Typography.Micro, fontWeight: '400', color: colors.textDisabled },
}));
