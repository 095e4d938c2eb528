import { useDispatch, useSelector } from 'react-redux';
import type { AboutChannelProps } from '@/channels/info/ChannelInfo';
import { MemberPicker } from '@/channels/info/MemberPicker';
import { handleRemoveChannelMembers } from '@/channels/info/member-actions';
import { useChannelRights } from '@/channels/info/useChannelRights';
import { findPeople } from '@/channels/people/find-people';
import type { Dispatch } from '@/client/actions/types';
import type { UserRecord } from '@/client/records';
import { getCurrentUserId } from '@/entities/base';
import { getProfilesInChannel, searchProfiles } from '@/entities/users/actions';
import { t } from '@/i18n/t';
import { usePagedSearch } from '@/ui/lists/usePagedSearch';

/** Who is in a channel. Whoever may manage it takes people out. */
export function ChannelMembers({ componentId, channelId }: AboutChannelProps) {
  const dispatch = useDispatch<Dispatch>();
  const currentUserId = useSelector(getCurrentUserId);
  const { canManageUsers } = useChannelRights(channelId);
  const list = usePagedSearch<UserRecord>({
    loadPage: (page) => dispatch(getProfilesInChannel(channelId, page)),
    search: (term) => dispatch(searchProfiles(term, { in_channel_id: channelId })),
    filter: findPeople,
  });
  return (
    <MemberPicker
      componentId={componentId}
      list={list}
      button={{ id: 'remove-members', text: t('channel_members_modal.remove') }}
      title={t('mobile.routes.channel_members.action')}
      nobodyText={t('mobile.routes.channel_members.action_message')}
      question={t('mobile.routes.channel_members.action_message_confirm')}
      canChoose={canManageUsers}
      isChoosable={({ id }) => id !== currentUserId}
      submit={(userIds) => dispatch(handleRemoveChannelMembers(channelId, userIds))}
    />
  );
}
