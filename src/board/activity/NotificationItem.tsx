import { memo } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { RelativeTime } from '@/board/RelativeTime';
import { General } from '@/client/constants/general';
import type { ActivityNotification } from '@/client/records';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import type { StoreState } from '@/store/state';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Divider } from '@/ui/kit/Divider';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type Kind = { label: MessageId; icon: string };

const { NOTIFICATION_TYPE } = General;
const VOTE: Kind = { label: 'mobile.routes.activity.post.vote', icon: 'like-thumbs-up' };
const KINDS = new Map<number, Kind>([
  [NOTIFICATION_TYPE.POST_COMMENT, { label: 'mobile.routes.activity.post.reply', icon: 'comment-square-regular' }],
  [
    NOTIFICATION_TYPE.POST_COMMENT_REPLY,
    { label: 'mobile.routes.activity.comment.reply', icon: 'reply-corner-left-regular' },
  ],
]);

type NotificationItemProps = { id: string; onPress: (notification: ActivityNotification) => void };

/** What somebody did with a post of the user. It stands out until it is read. */
export const NotificationItem = memo(function NotificationItem({ id, onPress }: NotificationItemProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const notification = useSelector((state: StoreState) => state.entities.notifications.notifications[id]);
  if (!notification) return null;

  const { is_read, title, message, update_at, type } = notification;
  const { textDisabled, textHighlighted, primaryMain, layoutDivider } = theme.colors;
  const { label, icon } = KINDS.get(type) ?? VOTE;
  const style = getStyleSheet(theme);
  const color = is_read ? textDisabled : textHighlighted;
  return (
    <>
      <Touchable onPress={() => onPress(notification)} style={style.row} testID={`activity-${id}`}>
        <AmbrellIcon name={icon} size={24} color={is_read ? textDisabled : primaryMain} />
        <View style={style.texts}>
          <Text numberOfLines={3} style={[style.title, { color }]}>
            {title}
          </Text>
          <Text numberOfLines={2} ellipsizeMode="tail" style={[style.message, { color }]}>
            {message}
          </Text>
          <View style={style.line}>
            <Text style={style.kind}>{intl.formatMessage({ id: label }).toUpperCase()}</Text>
            <Text style={style.kind}>•</Text>
            <RelativeTime value={update_at} theme={theme} isUpperCase textStyle={style.kind} />
          </View>
        </View>
      </Touchable>
      <Divider color={layoutDivider} />
    </>
  );
});

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { flexDirection: 'row', gap: 12, padding: 16, backgroundColor: colors.layoutTop },
  texts: { flex: 1, gap: 4 },
  title: { ...Typography.Small, fontWeight: '700' },
  message: Typography.Mini,
  line: { flexDirection: 'row', gap: 4 },
  kind: { ...Typography.Micro, color: colors.textDisabled },
}));
