import { ChannelTypes } from '@/client/action-types/channels';
import { TeamTypes } from '@/client/action-types/teams';
import type { ActionOf } from '@/client/actions/types';
import { ViewTypes } from '@/client/constants/views';
import type { Dict } from '@/client/records';
import { combine, keyReducer } from '@/store/reducers/create';
import { toFront, without } from '@/store/reducers/lists';
import { put } from '@/store/reducers/maps';
import type { TeamViewState } from '@/store/state';

const MAX_LAST_CHANNELS = 5;

function rememberChannel(last: Dict<string[]>, { extra }: ActionOf<'SELECT_CHANNEL'>): Dict<string[]> {
  const channelId = extra?.channel?.id;
  if (!channelId) return last;
  const team = extra.teamId ?? '';
  const channels = toFront(last[team] ?? [], channelId);
  return put(last, team, channels.length > MAX_LAST_CHANNELS ? channels.slice(0, MAX_LAST_CHANNELS) : channels);
}

export const team = combine<TeamViewState>({
  lastTeamId: keyReducer<string>('', {
    [TeamTypes.SELECT_TEAM]: (_, { data }) => data,
  }),
  lastChannelForTeam: keyReducer<Dict<string[]>>(
    {},
    {
      [ChannelTypes.SELECT_CHANNEL]: rememberChannel,
      [ViewTypes.REMOVE_LAST_CHANNEL_FOR_TEAM]: (state, { data }) => {
        const last = state[data.teamId];
        return data.channelId && last ? put(state, data.teamId, without(last, data.channelId)) : state;
      },
    },
  ),
});
