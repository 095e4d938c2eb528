import { combine, keyReducer } from '@/store/reducers/create';
import type { TeamViewState } from '@/store/state';

export const team = combine<TeamViewState>({
  lastTeamId: keyReducer<TeamViewState['lastTeamId']>('', {}),
  lastChannelForTeam: keyReducer<TeamViewState['lastChannelForTeam']>({}, {}),
});
