import { ChannelTypes } from '@/client/action-types/channels';
import { UserTypes } from '@/client/action-types/users';
import type { ChannelMembership, Dict } from '@/client/records';
import { each, keyReducer, type With } from '@/store/reducers/create';
import { omit, put, putAll } from '@/store/reducers/maps';
import { addTo, merge, omitInner, patch, putInner } from '@/store/reducers/records';

type Members = Dict<ChannelMembership>;
type MembersByChannel = Dict<Members>;

type OneMember = With<{ data: ChannelMembership }>;
/** `remove` names channels whose membership of the current user is only valid if the list repeats it. */
type MemberList = With<{ data: ChannelMembership[]; remove?: string[]; currentUserId?: string }>;

/** The current user's membership of each channel. Its `msg_count` counts what was read, so it rises on reading. */
export const myMembers = keyReducer<Members>(
  {},
  {
    [ChannelTypes.RECEIVED_MY_CHANNELS_WITH_MEMBERS]: (state, { data }) =>
      putAll(state, data.channelMembers, (member) => member.channel_id),
    [ChannelTypes.RECEIVED_MY_CHANNEL_MEMBER]: (state, { data }) => put(state, data.channel_id, data),
    [ChannelTypes.RECEIVED_MY_CHANNEL_MEMBERS]: (state, { data, remove = [] }) =>
      putAll(omit(state, ...remove), data, (member) => member.channel_id),
    // Whoever has been removed while this was being saved is not in the channel again.
    [ChannelTypes.RECEIVED_CHANNEL_PROPS]: (state, { data }) =>
      patch(state, data.channel_id, () => ({ notify_props: data.notifyProps })),
    [ChannelTypes.RECEIVED_LAST_VIEWED_AT]: (state, { data }) =>
      merge(state, data.channel_id, { last_viewed_at: data.last_viewed_at }),
    // A channel that counts mentions only has its messages read as they come.
    [ChannelTypes.INCREMENT_UNREAD_MSG_COUNT]: (state, { data }) =>
      data.onlyMentions
        ? patch(state, data.channelId, (member) => ({ msg_count: addTo(member.msg_count, data.amount) }))
        : state,
    [ChannelTypes.DECREMENT_UNREAD_MSG_COUNT]: (state, { data }) =>
      patch(state, data.channelId, (member) => ({ msg_count: addTo(member.msg_count, data.amount) })),
    [ChannelTypes.INCREMENT_UNREAD_MENTION_COUNT]: (state, { data }) =>
      patch(state, data.channelId, (member) => ({ mention_count: addTo(member.mention_count, data.amount) })),
    [ChannelTypes.DECREMENT_UNREAD_MENTION_COUNT]: (state, { data }) =>
      patch(state, data.channelId, (member) => ({ mention_count: addTo(member.mention_count, -data.amount) })),
    [ChannelTypes.POST_UNREAD_SUCCESS]: (state, { data }) =>
      patch(state, data.channelId, () => ({
        msg_count: data.msgCount,
        mention_count: data.mentionCount,
        last_viewed_at: data.lastViewedAt,
      })),
    [ChannelTypes.LEAVE_CHANNEL]: (state, { data }) => omit(state, data.id),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);

const receiveMember = (state: MembersByChannel, member: ChannelMembership) =>
  putInner(state, member.channel_id, member.user_id, member);

/** All known memberships of each channel. */
export const membersInChannel = keyReducer<MembersByChannel>(
  {},
  {
    ...each<MembersByChannel>(
      [ChannelTypes.RECEIVED_MY_CHANNEL_MEMBER, ChannelTypes.RECEIVED_CHANNEL_MEMBER],
      (state, { data }: OneMember) => receiveMember(state, data),
    ),
    ...each<MembersByChannel>(
      [ChannelTypes.RECEIVED_MY_CHANNEL_MEMBERS, ChannelTypes.RECEIVED_CHANNEL_MEMBERS],
      (state, { data, remove = [], currentUserId }: MemberList) => {
        const left = currentUserId
          ? remove.reduce((next, channelId) => omitInner(next, channelId, currentUserId), state)
          : state;
        return data.reduce(receiveMember, left);
      },
    ),
    ...each<MembersByChannel>(
      [ChannelTypes.LEAVE_CHANNEL, ChannelTypes.REMOVE_MEMBER_FROM_CHANNEL, UserTypes.RECEIVED_PROFILE_NOT_IN_CHANNEL],
      (state, { data }: With<{ data: { id: string; user_id?: string } }>) =>
        data.user_id ? omitInner(state, data.id, data.user_id) : state,
    ),
    [ChannelTypes.UPDATED_CHANNEL_MEMBER_SCHEME_ROLES]: (state, { data }) =>
      patch(state, data.channelId, (members) =>
        patch(members, data.userId, () => ({ scheme_user: data.isSchemeUser, scheme_admin: data.isSchemeAdmin })),
      ),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);

/** Channels that the user marked as unread; they stay so until they are opened again. */
export const manuallyUnread = keyReducer<Dict<true>>(
  {},
  {
    [ChannelTypes.POST_UNREAD_SUCCESS]: (state, { data }) => put(state, data.channelId, true),
    [ChannelTypes.REMOVE_MANUALLY_UNREAD]: (state, { data }) => omit(state, data.channelId),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);
