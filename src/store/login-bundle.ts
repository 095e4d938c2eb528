import type {
  ChannelRecord,
  ClientConfig,
  Industry,
  Occupation,
  PreferenceRecord,
  RoleRecord,
  TeamMembership,
  TeamRecord,
  TeamUnread,
  UserRecord,
} from '@/client/records';

/** All that one signed-in session brings into the store, in a single action. */
export type LoginBundle = {
  user?: UserRecord;
  url: string;
  config: ClientConfig;
  teams: TeamRecord[];
  teamMembers: TeamMembership[];
  teamUnreads: TeamUnread[];
  preferences: PreferenceRecord[];
  subscribedChannels: ChannelRecord[];
  industries: Industry[];
  occupations: Occupation[];
  roles?: RoleRecord[];
};
