import { useCallback, useEffect, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { ChannelInfoHeader } from '@/channels/info/ChannelInfoHeader';
import { ChannelInfoRow } from '@/channels/info/ChannelInfoRow';
import { GroupInfoHeader } from '@/channels/info/GroupInfoHeader';
import { InfoSection } from '@/channels/info/InfoSection';
import { MuteRow } from '@/channels/info/MuteRow';
import { PinnedPostsRow } from '@/channels/info/PinnedPostsRow';
import { useChannelRights } from '@/channels/info/useChannelRights';
import { useLeaving } from '@/channels/info/useLeaving';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { ActionError } from '@/common/errors';
import { usePreventDoubleTap } from '@/common/timing';
import { getChannelStats } from '@/entities/channels/actions';
import { type CompletedChannel, isDirectChannel, isGroupChannel } from '@/entities/channels/helpers';
import { getAllChannelStats, getChannel } from '@/entities/channels/selectors';
import { getCustomEmojisInText } from '@/entities/emoji/actions';
import { getTheme } from '@/entities/preferences/selectors';
import { getProfilesInChannel } from '@/entities/users/actions';
import { makeGetProfilesInChannel } from '@/entities/users/selectors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { goToScreen, mergeNavigationOptions } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { ErrorText } from '@/ui/forms/ErrorText';
import { TextButton } from '@/ui/kit/TextButton';
import { readingColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { WorkingLayout } from '@/ui/layout/WorkingLayout';
import { UserListRow } from '@/ui/lists/UserListRow';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { useNavigatorStyles } from '@/ui/theme/theme';

export type AboutChannelProps = { componentId: string; channelId: string };

const RED = '#CA3B27';

/** What a channel is, and what the user can do with it. */
export function ChannelInfo({ componentId, channelId }: AboutChannelProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const channel = useSelector((state: StoreState) => getChannel(state, channelId));
  const { canLeave } = useChannelRights(channelId);
  const leaving = useLeaving(componentId, channel);
  const isPersonal = channel && (isDirectChannel(channel) || isGroupChannel(channel));
  const title = isPersonal ? 'About' : channel?.display_name;
  useLoadedInfo(channelId, channel?.header);
  useNavigatorStyles(componentId, theme);
  useEffect(() => {
    if (title) mergeNavigationOptions(componentId, { topBar: { title: { text: title } } });
  }, [componentId, title]);
  useTopBarButtons(componentId, {
    right: canLeave
      ? {
          id: 'leaveButton',
          text: intl.formatMessage({ id: 'mobile.routes.channelInfo.leave_channel', defaultMessage: 'Leave' }),
          color: theme.colors.textHighlighted,
          enabled: !leaving.isLeaving,
          onPress: leaving.handleLeave,
        }
      : undefined,
  });

  return (
    <BackgroundContainer>
      <ThemedStatusBar />
      <WorkingLayout isWorking={!channel || leaving.isLeaving}>
        <ScrollView contentContainerStyle={[readingColumn, { paddingBottom: 32 }]}>
          {!channel ? null : isPersonal ? (
            <Conversation channel={channel} onDelete={leaving.handleDelete} onLeave={leaving.hide} />
          ) : (
            <Group channel={channel} onArchive={leaving.handleArchive} />
          )}
        </ScrollView>
      </WorkingLayout>
    </BackgroundContainer>
  );
}

function useLoadedInfo(channelId: string, header = '') {
  const dispatch = useDispatch<Dispatch>();
  useEffect(() => {
    void dispatch(getChannelStats(channelId));
  }, [dispatch, channelId]);
  useEffect(() => {
    if (header) void dispatch(getCustomEmojisInText(header));
  }, [dispatch, header]);
}

function useOpening(channelId: string) {
  const intl = useIntl();
  return usePreventDoubleTap(
    (name: 'ChannelMembers' | 'ChannelAddMembers' | 'EditChannel', title: MessageId) =>
      void goToScreen(name, intl.formatMessage({ id: title }), { channelId }),
  );
}

/** A channel that people join. */
function Group({ channel, onArchive }: { channel: CompletedChannel; onArchive: () => void }) {
  const intl = useIntl();
  const open = useOpening(channel.id);
  const { isGuest, canManageUsers, canEdit, canArchive } = useChannelRights(channel.id);
  const count = useSelector((state: StoreState) => getAllChannelStats(state)[channel.id]?.member_count);
  const members = intl.formatMessage({ id: 'mobile.suggestion.members' });
  return (
    <>
      <GroupInfoHeader channel={channel} />
      <InfoSection>
        {canManageUsers && (
          <ChannelInfoRow
            icon="people-add-regular"
            label={intl.formatMessage({ id: 'add_people', defaultMessage: 'Add People' })}
            action={() => open('ChannelAddMembers', 'channel_header.addMembers')}
          />
        )}
        <ChannelInfoRow
          icon="members-regular"
          label={count === undefined ? members : `${members}: ${intl.formatNumber(count)}`}
          action={() =>
            open('ChannelMembers', canManageUsers ? 'channel_header.manageMembers' : 'channel_header.viewMembers')
          }
        />
        <PinnedPostsRow channelId={channel.id} />
      </InfoSection>
      {!isGuest && (
        <InfoSection title={intl.formatMessage({ id: 'mobile.profile.app.settings' })}>
          <MuteRow channelId={channel.id} />
          {canEdit && (
            <ChannelInfoRow
              icon="channel-edit-regular"
              label={intl.formatMessage({ id: 'mobile.channel_info.edit' })}
              action={() => open('EditChannel', 'mobile.channel_info.edit')}
            />
          )}
          {canArchive && (
            <ChannelInfoRow
              icon="archive-cross"
              color={RED}
              label={intl.formatMessage({ id: 'mobile.routes.channelInfo.delete_channel' })}
              action={onArchive}
            />
          )}
        </InfoSection>
      )}
    </>
  );
}

/** The members that are known, without those who are gone from the server. */
function useMembers(channelId: string) {
  const dispatch = useDispatch<Dispatch>();
  const [getMembers] = useState(makeGetProfilesInChannel);
  const members = useSelector((state: StoreState) => getMembers(state, channelId, true));
  const [error, setError] = useState<ActionError>();
  const load = useCallback(async () => {
    setError(undefined);
    setError((await dispatch(getProfilesInChannel(channelId, 0))).error);
  }, [dispatch, channelId]);
  useEffect(() => void load(), [load]);
  return { members, error, load };
}

type ConversationProps = { channel: CompletedChannel; onDelete: () => void; onLeave: () => void };

/** A conversation between certain people. */
function Conversation({ channel, onDelete, onLeave }: ConversationProps) {
  const intl = useIntl();
  const { secondaryMain } = useSelector(getTheme).colors;
  const open = useOpening(channel.id);
  const { members, error, load } = useMembers(channel.id);
  const isGroup = isGroupChannel(channel);
  const count = useSelector((state: StoreState) => getAllChannelStats(state)[channel.id]?.member_count) ?? 0;
  return (
    <>
      <ChannelInfoHeader channel={channel} members={members} />
      <InfoSection>
        <MuteRow channelId={channel.id} />
        <PinnedPostsRow channelId={channel.id} />
        {isGroup ? (
          <ChannelInfoRow
            icon="channel-leave-regular"
            label={intl.formatMessage({ id: 'leave_group', defaultMessage: 'Leave Group' })}
            rightArrow={false}
            action={onLeave}
          />
        ) : (
          <ChannelInfoRow
            icon="chevron-right-regular"
            iconColor={secondaryMain}
            label={intl.formatMessage({ id: 'channel_header.delete_dm', defaultMessage: 'Delete DM' })}
            rightArrow={false}
            action={onDelete}
          />
        )}
      </InfoSection>
      {isGroup && (
        <InfoSection title={intl.formatMessage({ id: 'mobile.channel_list.members' })}>
          {count < General.MAX_USERS_IN_GM && (
            <ChannelInfoRow
              icon="people-add-regular"
              label={intl.formatMessage({ id: 'channel_header.chat_theme', defaultMessage: 'Add Members to DM' })}
              rightArrow={false}
              action={() => open('ChannelAddMembers', 'channel_header.addMembers')}
            />
          )}
          {/* So few that they need no list of their own. */}
          {members.map((user) => (
            <UserListRow key={user.id} id={user.id} item={user} enabled={false} />
          ))}
          {error && (
            <View style={{ padding: 8 }}>
              <ErrorText error={error} />
              <TextButton
                id="mobile.failed_network_action.retry"
                onPress={() => void load()}
                containerStyle={{ padding: 8 }}
              />
            </View>
          )}
        </InfoSection>
      )}
    </>
  );
}
