import { useState } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import type { UserRecord } from '@/client/records';
import { usePreventDoubleTap } from '@/common/timing';
import { getCurrentUserId } from '@/entities/base';
import { type CompletedChannel, isDefault } from '@/entities/channels/helpers';
import { makeGetChannel } from '@/entities/channels/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { getFullName, isGuest } from '@/entities/users/helpers';
import { getUser, makeGetProfilesInChannel } from '@/entities/users/selectors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { getChannelMembersForDm } from '@/shell/chat/selectors';
import { isLandscape } from '@/shell/device/device';
import { goToScreen } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { getMoveToZone } from '@/ui/dates/clock';
import { paddingHorizontal } from '@/ui/layout/insets';
import { ProfilePicture } from '@/ui/people/ProfilePicture';
import { BotTag, GuestTag } from '@/ui/people/Tag';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const PICTURE = 64;
const STATUS = 25;

const getDisplayName = (user: UserRecord): string => getFullName(user) || user.username;

/** Stands above the first post of a channel and tells how it began. */
export function ChannelIntro({ channelId }: { channelId: string }) {
  const [getChannel] = useState(makeGetChannel);
  const channel = useSelector((state: StoreState) => getChannel(state, { id: channelId }));
  const inset = paddingHorizontal(useSelector(isLandscape));
  const members = useMembers(channel);
  const style = getStyleSheet(useSelector(getTheme));
  if (!channel) return null;

  const isPersonal = channel.type === General.DM_CHANNEL || channel.type === General.GM_CHANNEL;
  return (
    <View style={style.container}>
      {isPersonal && <Members members={members} inset={inset} />}
      <View style={inset}>
        <Story channel={channel} members={members} />
      </View>
    </View>
  );
}

/** The others in the channel; in a channel with oneself, the user. */
function useMembers(channel: CompletedChannel | undefined): UserRecord[] {
  const currentUserId = useSelector(getCurrentUserId);
  const [getProfiles] = useState(makeGetProfilesInChannel);
  const profiles = useSelector((state: StoreState) =>
    channel?.type === General.DM_CHANNEL
      ? getChannelMembersForDm(state, channel)
      : getProfiles(state, channel?.id ?? ''),
  );
  return channel?.type === General.DM_CHANNEL ? profiles : profiles.filter(({ id }) => id !== currentUserId);
}

function Members({ members, inset }: { members: UserRecord[]; inset: ReturnType<typeof paddingHorizontal> }) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const goToUserProfile = usePreventDoubleTap((userId: string) => {
    const title = intl.formatMessage({ id: 'mobile.routes.user_profile' });
    void goToScreen('UserProfile', title, { userId });
  });
  return (
    <>
      <View style={[style.members, inset]}>
        {members.map((user) => (
          <Touchable
            key={user.id}
            accessibilityLabel={getDisplayName(user)}
            onPress={() => goToUserProfile(user.id)}
            style={style.picture}
          >
            <ProfilePicture userId={user.id} size={PICTURE} statusSize={STATUS} />
          </Touchable>
        ))}
      </View>
      <View style={[style.members, style.names, inset]}>
        {members.map((user, index) => (
          <Touchable key={user.id} onPress={() => goToUserProfile(user.id)} style={style.member}>
            <Text style={style.name}>{getDisplayName(user)}</Text>
            <BotTag show={Boolean(user.is_bot)} theme={theme} />
            <GuestTag show={isGuest(user)} theme={theme} />
            {index < members.length - 1 && <Text style={style.name}>, </Text>}
          </Touchable>
        ))}
      </View>
    </>
  );
}

function Story({ channel, members }: { channel: CompletedChannel; members: UserRecord[] }) {
  const intl = useIntl();
  const style = getStyleSheet(useSelector(getTheme));
  const creator = useSelector((state: StoreState) => getUser(state, channel.creator_id));
  const moveToZone = useSelector(getMoveToZone);
  const name = channel.display_name;
  const say = (id: MessageId, values?: Record<string, string>) => intl.formatMessage({ id }, values);

  if (channel.type !== General.OPEN_CHANNEL && channel.type !== General.PRIVATE_CHANNEL) {
    const isGroup = channel.type === General.GM_CHANNEL;
    const teammate = members[0];
    if (!isGroup && !teammate) return null;
    return (
      <Text style={style.message}>
        {isGroup || !teammate
          ? say('intro_messages.group_message')
          : say('mobile.intro_messages.DM', { teammate: getDisplayName(teammate) })}
      </Text>
    );
  }

  const title = <Text style={style.title}>{say('intro_messages.beginning', { name })}</Text>;
  if (channel.type === General.OPEN_CHANNEL && isDefault(channel)) {
    return (
      <>
        {title}
        <Text style={style.welcome}>{say('mobile.intro_messages.default_welcome', { name })}</Text>
        <Text style={style.message}>{say('mobile.intro_messages.default_message')}</Text>
      </>
    );
  }

  const date = intl.formatDate(moveToZone(channel.create_at), { year: 'numeric', month: 'long', day: 'numeric' });
  const isPrivate = channel.type === General.PRIVATE_CHANNEL;
  const beginning = isPrivate
    ? 'intro_messages.creatorPrivate'
    : creator
      ? 'intro_messages.creator'
      : 'intro_messages.noCreator';
  const by = creator ? getDisplayName(creator) : say('channel_loader.someone');
  const who = say(isPrivate ? 'intro_messages.onlyInvited' : 'intro_messages.anyMember');
  return (
    <>
      {title}
      <Text style={style.message}>{`${say(beginning, { name, creator: by, date })} ${who.trimStart()}`}</Text>
    </>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  container: { marginTop: 60, marginHorizontal: 12, marginBottom: 12, overflow: 'hidden' },
  members: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-start' },
  picture: { height: 67, marginBottom: 12, marginRight: 12 },
  names: { marginBottom: 12 },
  member: { alignItems: 'center', flexDirection: 'row', maxWidth: '100%' },
  name: { color: colors.textHighlighted, flexShrink: 1, minWidth: 0, fontSize: 15, fontWeight: '500' },
  title: { color: colors.textHighlighted, fontSize: 19, fontWeight: '500', marginBottom: 12 },
  welcome: { color: colors.textHighlighted, marginBottom: 12 },
  message: { color: changeOpacity(colors.textHighlighted, 0.8), fontSize: 15, lineHeight: 22 },
}));
