import { View } from 'react-native';
import { shallowEqual, useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import { usePreventDoubleTap } from '@/common/timing';
import { getCurrentUserId } from '@/entities/base';
import { type CompletedChannel, isArchivedChannel, isChannelMuted, isDirectChannel } from '@/entities/channels/helpers';
import { getAllChannelStats, getChannel, getMyChannelMember } from '@/entities/channels/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { isGuest } from '@/entities/users/helpers';
import { getUser } from '@/entities/users/selectors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { t } from '@/i18n/t';
import { Text } from '@/platform/text';
import type { StoreState } from '@/store/state';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { AppIcon } from '@/ui/icons/AppIcon';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const GLYPHS = new Map<string, string>([
  [General.PRIVATE_CHANNEL, 'channel-private-regular'],
  [General.DM_CHANNEL, 'arrow-left-down-regular'],
]);

type Titled = Pick<CompletedChannel, 'type' | 'display_name' | 'delete_at' | 'teammate_id'>;

/** The rest of the record changes with each message. */
function getTitled(state: StoreState, channelId: string): Titled | undefined {
  const channel = getChannel(state, channelId);
  if (!channel) return undefined;
  const { type, display_name, delete_at, teammate_id } = channel;
  return { type, display_name, delete_at, teammate_id };
}

const GUEST_TEXTS = new Map<string, MessageId>([
  [General.GM_CHANNEL, t('channel.hasGuests')],
  [General.OPEN_CHANNEL, t('channel.channelHasGuests')],
  [General.PRIVATE_CHANNEL, t('channel.channelHasGuests')],
]);

/** Says that somebody in the conversation is a guest. */
function getGuestsText(state: StoreState, channelId: string): MessageId | undefined {
  const channel = getChannel(state, channelId);
  if (!channel) return undefined;
  if (isDirectChannel(channel)) {
    return isGuest(getUser(state, channel.teammate_id ?? '')) ? t('channel.isGuest') : undefined;
  }
  return getAllChannelStats(state)[channelId]?.guest_count ? GUEST_TEXTS.get(channel.type) : undefined;
}

function TypeIcon({ channel }: { channel: Titled }) {
  const style = getStyleSheet(useSelector(getTheme));
  if (isArchivedChannel(channel)) return <AppIcon type="fontawesome" name="archive" size={17} style={style.archive} />;
  if (channel.type === General.BB_CHANNEL) {
    return (
      <View style={style.board}>
        <AmbrellIcon name="board-small-filled" size={14} style={style.boardIcon} />
      </View>
    );
  }
  return <AmbrellIcon name={GLYPHS.get(channel.type) ?? 'channel-open-regular'} size={16} style={style.icon} />;
}

type ChannelTitleProps = { channelId: string; onPress?: () => void; canHaveSubtitle: boolean };

/** Names the conversation that is open. */
export function ChannelTitle({ channelId, onPress, canHaveSubtitle }: ChannelTitleProps) {
  const intl = useIntl();
  const style = getStyleSheet(useSelector(getTheme));
  const channel = useSelector((state: StoreState) => getTitled(state, channelId), shallowEqual);
  const currentUserId = useSelector(getCurrentUserId);
  const isMuted = useSelector((state: StoreState) => isChannelMuted(getMyChannelMember(state, channelId)));
  const guests = useSelector((state: StoreState) => getGuestsText(state, channelId));
  const press = usePreventDoubleTap(() => onPress?.());

  const name = channel?.display_name ?? '';
  const isOwn = channel !== undefined && isDirectChannel(channel) && channel.teammate_id === currentUserId;
  const title = isOwn ? intl.formatMessage({ id: 'channel_header.directchannel.you' }, { displayname: name }) : name;

  return (
    <Touchable
      onPress={press}
      disabled={!onPress}
      accessibilityRole={onPress ? 'button' : 'header'}
      accessibilityLabel={title}
      testID="channel-title"
      style={style.title}
    >
      <View style={style.row}>
        {channel && <TypeIcon channel={channel} />}
        <Text numberOfLines={1} ellipsizeMode="tail" style={style.name}>
          {title}
        </Text>
        {isMuted && <AppIcon type="fontawesome" name="bell-slash-o" size={15} style={style.muted} />}
      </View>
      {canHaveSubtitle && guests && (
        <Text numberOfLines={1} ellipsizeMode="tail" style={style.guests}>
          {intl.formatMessage({ id: guests })}
        </Text>
      )}
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  title: { flex: 1, height: '100%', justifyContent: 'center' },
  row: { maxWidth: '90%', flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1, fontSize: 16, fontWeight: '900', color: colors.textHighlighted },
  icon: { color: colors.textMuted },
  archive: { color: colors.textHighlighted },
  muted: { color: colors.textHighlighted, opacity: 0.6 },
  // It is known later than the name, which stays where it is.
  guests: {
    position: 'absolute',
    top: '50%',
    marginTop: 10,
    fontSize: 14,
    color: colors.textHighlighted,
    opacity: 0.6,
  },
  board: {
    width: 32,
    height: 32,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.secondaryMain,
  },
  boardIcon: { color: colors.absoluteLight },
}));
