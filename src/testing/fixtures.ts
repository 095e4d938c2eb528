import type {
  ChannelMembership,
  ChannelRecord,
  PostRecord,
  PreferenceRecord,
  TeamMembership,
  TeamRecord,
  UserRecord,
} from '@/client/records';
import { getPreferenceKey } from '@/common/preference-key';
import { EMPTY_POST } from '@/store/reducers/entities/posts/complete';

// Whole records for tests, and for the measuring of selectors, of which only a few members matter.

const times = { create_at: 1, update_at: 1, delete_at: 0 };

export const makeUser = (id: string, members: Partial<UserRecord> = {}): UserRecord => ({
  ...times,
  id,
  username: id,
  email: `${id}@example.com`,
  company_email: '',
  nickname: '',
  first_name: '',
  last_name: '',
  position: '',
  roles: 'system_user',
  locale: 'en',
  timezone: { useAutomaticTimezone: 'true', automaticTimezone: '', manualTimezone: '' },
  notify_props: {},
  props: {},
  last_picture_update: 0,
  picture_path: '',
  mfa_active: false,
  is_bot: false,
  is_verified: false,
  is_unknown_domain: false,
  terms_of_service_id: '',
  terms_of_service_create_at: 0,
  ...members,
});

export const makeTeam = (id: string, members: Partial<TeamRecord> = {}): TeamRecord => ({
  ...times,
  id,
  name: id,
  display_name: id,
  description: '',
  type: 'O',
  allow_open_invite: true,
  last_team_icon_update: 0,
  scheme_id: '',
  category: '',
  props: {},
  ...members,
});

export const makeChannel = (id: string, members: Partial<ChannelRecord> = {}): ChannelRecord => ({
  ...times,
  id,
  team_id: 'team',
  type: 'O',
  name: id,
  display_name: id,
  header: '',
  purpose: '',
  description: '',
  tags: '',
  creator_id: '',
  last_post_at: 0,
  total_msg_count: 0,
  image: '',
  password_protected: false,
  scheme_id: '',
  ...members,
});

export const makePost = (id: string, members: Partial<PostRecord> = {}): PostRecord => ({
  ...EMPTY_POST,
  ...times,
  id,
  channel_id: 'town',
  user_id: 'ben',
  message: id,
  ...members,
});

export const makeMember = (channel_id: string, members: Partial<ChannelMembership> = {}): ChannelMembership => ({
  channel_id,
  user_id: 'me',
  roles: 'channel_user',
  msg_count: 0,
  mention_count: 0,
  last_viewed_at: 0,
  last_update_at: 0,
  notify_props: { mark_unread: 'all' },
  scheme_user: true,
  scheme_admin: false,
  ...members,
});

export const makeTeamMember = (team_id: string, members: Partial<TeamMembership> = {}): TeamMembership => ({
  team_id,
  user_id: 'me',
  roles: 'team_user',
  delete_at: 0,
  msg_count: 0,
  mention_count: 0,
  scheme_user: true,
  scheme_admin: false,
  ...members,
});

/** The map of preferences, from category, name and value. */
export const makePreferences = (...records: [string, string, string][]): Record<string, PreferenceRecord> =>
  Object.fromEntries(
    records.map(([category, name, value]) => [
      getPreferenceKey(category, name),
      { user_id: 'me', category, name, value },
    ]),
  );

/** Dispatches an action whose records have only the members that a test is about. */
export function dispatchPart(store: { dispatch(action: object): unknown }, action: object): void {
  store.dispatch(action);
}
