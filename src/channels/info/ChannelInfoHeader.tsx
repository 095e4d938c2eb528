import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { UserRecord } from '@/client/records';
import { type CompletedChannel, isDirectChannel } from '@/entities/channels/helpers';
import { getAllChannelStats } from '@/entities/channels/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { isGuest } from '@/entities/users/helpers';
import { getUser } from '@/entities/users/selectors';
import type { MessageId } from '@/i18n/formatter';
import { t } from '@/i18n/t';
import { useCopySheet } from '@/markdown/view/links/useCopySheet';
import { MarkdownView } from '@/markdown/view/MarkdownView';
import { Text } from '@/platform/text';
import { handlePermalinkPress } from '@/shell/links/links';
import type { StoreState } from '@/store/state';
import { getTimeZone } from '@/ui/dates/clock';
import { DateText } from '@/ui/dates/DateText';
import { FormattedText } from '@/ui/FormattedText';
import { ChannelIcon } from '@/ui/images/ChannelIcon';
import { getMarkdownBlockStyles, getMarkdownTextStyles } from '@/ui/styles/markdown-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const GUEST_TEXTS = new Map<string, MessageId>([
  [General.DM_CHANNEL, t('channel.isGuest')],
  [General.GM_CHANNEL, t('channel.hasGuests')],
]);

const isWithGuests = (state: StoreState, { id, teammate_id, type }: CompletedChannel): boolean =>
  type === General.DM_CHANNEL
    ? isGuest(getUser(state, teammate_id ?? ''))
    : Boolean(getAllChannelStats(state)[id]?.guest_count);

type ChannelInfoHeaderProps = { channel: CompletedChannel; members: readonly UserRecord[] };

/** Who is in a conversation, and how it began. */
export function ChannelInfoHeader({ channel, members }: ChannelInfoHeaderProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const hasGuests = useSelector((state: StoreState) => isWithGuests(state, channel));
  const creator = useSelector((state: StoreState) => getUser(state, channel.creator_id)?.username);
  const timeZone = useSelector(getTimeZone);
  const guests = GUEST_TEXTS.get(channel.type);
  return (
    <View style={style.container}>
      <View style={style.title}>
        <ChannelIcon
          channelId={channel.id}
          channelType={channel.type}
          channelMembers={members}
          username={isDirectChannel(channel) ? channel.name : undefined}
        />
        <Text numberOfLines={1} accessibilityRole="header" style={style.name}>
          {channel.display_name}
        </Text>
      </View>
      {hasGuests && guests && <FormattedText id={guests} style={style.note} />}
      <Described
        title={t('channel_info.purpose')}
        copy={t('mobile.channel_info.copy_purpose')}
        text={channel.purpose}
      />
      <Described title={t('channel_info.header')} copy={t('mobile.channel_info.copy_header')} text={channel.header} />
      {channel.group_constrained && <FormattedText id="mobile.routes.channelInfo.groupManaged" style={style.note} />}
      {creator !== undefined && (
        <Text style={style.note}>
          <FormattedText id="mobile.routes.channelInfo.createdBy" values={{ creator }} />
          <DateText value={channel.create_at} format="LL" timeZone={timeZone} />
        </Text>
      )}
    </View>
  );
}

/** A text of the channel, which can be copied as it was written. */
function Described({ title, copy, text }: { title: MessageId; copy: MessageId; text: string }) {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const offerCopy = useCopySheet();
  if (!text) return null;
  return (
    <Touchable accessibilityRole="none" onLongPress={() => offerCopy({ id: copy }, text)} style={style.section}>
      <FormattedText id={title} style={style.label} />
      <MarkdownView
        value={text}
        baseTextStyle={style.text}
        textStyles={getMarkdownTextStyles(theme)}
        blockStyles={getMarkdownBlockStyles(theme)}
        onPermalinkPress={(postId, teamName) => dispatch(handlePermalinkPress(postId, teamName))}
      />
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  container: { padding: 16, backgroundColor: colors.absoluteLight },
  title: { flexDirection: 'row', alignItems: 'center' },
  name: { flex: 1, fontSize: 18, fontWeight: '700', color: colors.textHighlighted },
  section: { marginTop: 16 },
  label: { marginBottom: 4, fontSize: 13, fontWeight: '700', color: colors.textMuted },
  text: { fontSize: 13, color: colors.textHighlighted },
  note: { marginTop: 12, fontSize: 13, color: colors.textMuted },
}));
