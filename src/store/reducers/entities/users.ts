import { combine, keyReducer } from '@/store/reducers/create';
import type { UsersState } from '@/store/state';

export const users = combine<UsersState>({
  currentUserId: keyReducer<UsersState['currentUserId']>('', {}),
  mySessions: keyReducer<UsersState['mySessions']>([], {}),
  myAudits: keyReducer<UsersState['myAudits']>([], {}),
  myUserAccessTokens: keyReducer<UsersState['myUserAccessTokens']>({}, {}),
  profiles: keyReducer<UsersState['profiles']>({}, {}),
  profilesInTeam: keyReducer<UsersState['profilesInTeam']>({}, {}),
  profilesNotInTeam: keyReducer<UsersState['profilesNotInTeam']>({}, {}),
  profilesWithoutTeam: keyReducer<UsersState['profilesWithoutTeam']>(new Set(), {}),
  profilesInChannel: keyReducer<UsersState['profilesInChannel']>({}, {}),
  profilesNotInChannel: keyReducer<UsersState['profilesNotInChannel']>({}, {}),
  statuses: keyReducer<UsersState['statuses']>({}, {}),
  isManualStatus: keyReducer<UsersState['isManualStatus']>({}, {}),
  stats: keyReducer<UsersState['stats']>({}, {}),
});
