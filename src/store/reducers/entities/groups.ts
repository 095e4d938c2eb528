import { GroupTypes } from '@/client/action-types/teams';
import type { Dict } from '@/client/records';
import { combine, each, keyReducer, type With } from '@/store/reducers/create';
import { change, keep } from '@/store/reducers/lists';
import { put, putAll } from '@/store/reducers/maps';
import { merge } from '@/store/reducers/records';
import type { GroupRecord, GroupsState } from '@/store/state';

type Syncables = GroupsState['syncables'];

/** A known list takes a newer copy of a link that it holds, and no new ones. */
const link = <T>(links: T[] | undefined, sent: T, isSame: (other: T) => boolean) =>
  links ? change(links, (other) => (isSame(other) ? sent : other)) : [sent];

export const groups = combine<GroupsState>({
  /** The teams and channels that each group is linked to. */
  syncables: keyReducer<Syncables>(
    {},
    {
      [GroupTypes.RECEIVED_GROUP_TEAMS]: (state, { group_id, data }) => merge(state, group_id, { teams: data }),
      [GroupTypes.RECEIVED_GROUP_CHANNELS]: (state, { group_id, data }) => merge(state, group_id, { channels: data }),
      [GroupTypes.LINKED_GROUP_TEAM]: (state, { data }) =>
        merge(state, data.group_id, {
          teams: link(state[data.group_id]?.teams, data, (other) => other.team_id === data.team_id),
        }),
      [GroupTypes.LINKED_GROUP_CHANNEL]: (state, { data }) =>
        merge(state, data.group_id, {
          channels: link(state[data.group_id]?.channels, data, (other) => other.channel_id === data.channel_id),
        }),
      [GroupTypes.UNLINKED_GROUP_TEAM]: (state, { data }) => {
        const group = state[data.group_id];
        const teams = keep(group?.teams ?? [], (team) => team.team_id !== data.syncable_id);
        return group ? merge(state, data.group_id, { teams }) : state;
      },
      [GroupTypes.UNLINKED_GROUP_CHANNEL]: (state, { data }) => {
        const group = state[data.group_id];
        const channels = keep(group?.channels ?? [], (channel) => channel.channel_id !== data.syncable_id);
        return group ? merge(state, data.group_id, { channels }) : state;
      },
    },
  ),
  members: keyReducer<GroupsState['members']>(
    {},
    {
      [GroupTypes.RECEIVED_GROUP_MEMBERS]: (state, { group_id, data }) =>
        put(state, group_id, { members: data.members, totalMemberCount: data.total_member_count }),
    },
  ),
  groups: keyReducer<Dict<GroupRecord>>(
    {},
    {
      [GroupTypes.RECEIVED_GROUP]: (state, { data }) => put(state, data.id, data),
      [GroupTypes.RECEIVED_GROUPS]: (state, { data }) => putAll(state, data, (group) => group.id),
      ...each<Dict<GroupRecord>>(
        [GroupTypes.RECEIVED_GROUPS_ASSOCIATED_TO_TEAM, GroupTypes.RECEIVED_GROUPS_ASSOCIATED_TO_CHANNEL],
        (state, { data }: With<{ data: { groups: GroupRecord[] } }>) => putAll(state, data.groups, (group) => group.id),
      ),
    },
  ),
});
