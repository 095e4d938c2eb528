import { memo } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { BoardIcon } from '@/channels/list/BoardIcon';
import type { ChooseChannel } from '@/channels/list/channel-entry';
import { belowSectionTitle } from '@/channels/list/SectionTitle';
import { formatUnreadCount } from '@/channels/list/unread-count';
import { type ChannelItemInputs, useChannelItemBinding } from '@/channels/list/useChannelItemBinding';
import { usePreventDoubleTap } from '@/common/timing';
import { getTheme } from '@/entities/preferences/selectors';
import { type IntlShape, useIntl } from '@/i18n/IntlProvider';
import { languages } from '@/i18n/languages';
import { Text } from '@/platform/text';
import { isLandscape } from '@/shell/device/device';
import { AppIcon } from '@/ui/icons/AppIcon';
import { ChannelIcon } from '@/ui/images/ChannelIcon';
import { paddingLeft } from '@/ui/layout/insets';
import { globalStylesWithTheme, Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type ChannelItemProps = ChannelItemInputs & {
  /** What the list says; the row also knows for itself. */
  isUnread?: boolean;
  onSelectChannel: ChooseChannel;
  /** Shows what is new without opening the channel. */
  previewChannel?: ChooseChannel;
};

export const CHANNEL_ITEM_HEIGHT = 80;

/** No catalogue has the line with the count, but those of other languages have words that fit before any number. */
const getUnreadLine = ({ locale, formatMessage }: IntlShape): string =>
  languages.has(locale) ? `${formatMessage({ id: 'posts_view.newMsg' })}: {unreadCount}` : '{unreadCount} New messages';

/** One channel in a list of channels. */
export const ChannelItem = memo(function ChannelItem({
  isUnread = false,
  onSelectChannel,
  previewChannel,
  ...inputs
}: ChannelItemProps) {
  const { channelId } = inputs;
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const sides = paddingLeft(useSelector(isLandscape));
  const binding = useChannelItemBinding(inputs);
  const { channel, displayName, unreadMsgs, isBoard } = binding;

  const choose = usePreventDoubleTap((act: ChooseChannel) => {
    if (channel) act({ id: channelId, display_name: displayName, type: channel.type, fake: channel.fake });
  });
  if (!channel) return null;

  const unreadCount = formatUnreadCount(unreadMsgs);
  const texts = isBoard
    ? {
        name: intl.formatMessage({ id: 'more_channels.bulletin_board', defaultMessage: 'Zarn Board' }),
        subtitle: intl.formatMessage({
          id: 'more_channels.bulletin_board_subtitle',
          defaultMessage: 'Place where you share anything',
        }),
        unread: { id: 'more_channels.bulletin_board_unread_count', defaultMessage: '{unreadCount} New Posts' },
      }
    : {
        name: binding.isOwn
          ? intl.formatMessage({ id: 'channel_header.directchannel.you' }, { displayname: displayName })
          : displayName,
        subtitle: channel.purpose,
        unread: { id: 'channel_header.unread_count', defaultMessage: getUnreadLine(intl) },
      };

  return (
    <Touchable
      testID={`channel-${channel.name}`}
      onPress={() => choose(onSelectChannel)}
      onLongPress={previewChannel && (() => choose(previewChannel))}
      isHeldByMouse
      style={[style.row, sides, binding.isMuted && style.muted]}
    >
      {isBoard ? (
        <BoardIcon icon="board-large-filled" isUnread={isUnread} theme={theme} />
      ) : (
        <ChannelIcon
          channelId={channelId}
          channelType={channel.type}
          channelMembers={binding.channelMembers}
          username={channel.name}
          isUnread={isUnread || unreadMsgs > 0}
          size={64}
          containerStyle={[style.icon, globalStylesWithTheme(theme).shadow]}
        />
      )}
      <View style={style.texts}>
        <Text numberOfLines={1} ellipsizeMode="tail" style={style.name}>
          {texts.name}
        </Text>
        {unreadMsgs > 0 ? (
          <Text numberOfLines={1} style={style.unread} testID="unread-count">
            {intl.formatMessage(texts.unread, { unreadCount })}
          </Text>
        ) : texts.subtitle ? (
          <Text numberOfLines={1} ellipsizeMode="tail" style={style.subtitle}>
            {texts.subtitle}
          </Text>
        ) : null}
      </View>
      {channel.password_protected && <AppIcon name="lock-regular" type="ambrell" size={20} style={style.lock} />}
    </Touchable>
  );
});

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: CHANNEL_ITEM_HEIGHT,
    paddingHorizontal: 16,
    ...belowSectionTitle,
  },
  muted: { opacity: 0.5 },
  // The pictures of people bring margins of their own.
  icon: { width: 64, height: 64, borderRadius: 32, alignItems: 'flex-start' },
  texts: { flex: 1 },
  name: { ...Typography.Small, fontWeight: '700', color: colors.textHighlighted },
  unread: { ...Typography.Mini, fontWeight: '500', color: colors.textHighlighted },
  subtitle: { ...Typography.Mini, color: colors.textMuted },
  lock: { color: colors.textMuted, marginLeft: 8 },
}));
