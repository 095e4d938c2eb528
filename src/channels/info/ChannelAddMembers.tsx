import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { AboutChannelProps } from '@/channels/info/ChannelInfo';
import { MemberPicker } from '@/channels/info/MemberPicker';
import { handleAddChannelMembers } from '@/channels/info/member-actions';
import { findPeople } from '@/channels/people/find-people';
import type { Dispatch } from '@/client/actions/types';
import type { UserRecord } from '@/client/records';
import { getCurrentTeamId, getCurrentUserId } from '@/entities/base';
import { isGroupChannel } from '@/entities/channels/helpers';
import { getAllChannels } from '@/entities/channels/selectors';
import { getProfilesInChannel, getProfilesNotInChannel, searchProfiles } from '@/entities/users/actions';
import { t } from '@/i18n/t';
import { makeGroupChannel } from '@/shell/chat/conversations';
import { notePlace } from '@/shell/navigation/place';
import { openChannel, returnToConversation } from '@/shell/open-channel';
import type { StoreState } from '@/store/state';
import { usePagedSearch } from '@/ui/lists/usePagedSearch';

/** The people of the team who are not in a channel yet. */
export function ChannelAddMembers({ componentId, channelId }: AboutChannelProps) {
  const dispatch = useDispatch<Dispatch>();
  const currentUserId = useSelector(getCurrentUserId);
  const teamId = useSelector(getCurrentTeamId);
  const channel = useSelector((state: StoreState) => getAllChannels(state)[channelId]);
  const isConstrained = Boolean(channel?.group_constrained);
  const isArchived = Boolean(channel?.delete_at);
  useEffect(() => {
    // Nobody can come in any more, as the conversation tells.
    if (isArchived) void returnToConversation();
  }, [isArchived]);
  const list = usePagedSearch<UserRecord>({
    loadPage: (page) => dispatch(getProfilesNotInChannel(teamId, channelId, isConstrained, page)),
    search: (term) =>
      dispatch(
        searchProfiles(term, { not_in_channel_id: channelId, team_id: teamId, group_constrained: isConstrained }),
      ),
    filter: findPeople,
  });

  /** Who is in a conversation stays as it is: with more people another one begins. */
  const converse = async (userIds: string[]) => {
    const place = notePlace();
    // Not all of them may be known yet, and nobody must be left out.
    const members = await dispatch(getProfilesInChannel(channelId, 0));
    if (members.error) return [members];
    const others = members.data.map(({ id }) => id).filter((id) => id !== currentUserId);
    const result = await dispatch(makeGroupChannel([...others, ...userIds]));
    if (result.data && !place.isLeft()) {
      await returnToConversation();
      await dispatch(openChannel(result.data.id));
    }
    return [result];
  };

  return (
    <MemberPicker
      componentId={componentId}
      list={{ ...list, rows: list.rows.filter(({ id, delete_at }) => id !== currentUserId && !delete_at) }}
      button={{ id: 'add-members', text: t('integrations.add') }}
      title={t('channel_header.addMembers')}
      nobodyText={t('mobile.channel_members.add_members_alert')}
      submit={(userIds) =>
        channel && isGroupChannel(channel) ? converse(userIds) : dispatch(handleAddChannelMembers(channelId, userIds))
      }
    />
  );
}
