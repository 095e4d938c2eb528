import type { Industry, UserRecord } from '@/client/records';
import { isSystemAdmin } from '@/entities/roles/helpers';
import * as contract from '@/entities/users/contract-selectors';
import {
  displayUsername,
  filterProfilesMatchingTerm,
  getPositionNameId,
  getSuggestionsSplitBy,
  hasEmploymentInfo,
  isUserRegisteredByCompanyEmail,
  isUserRegisteredByPrivateEmail,
  removeUserFromList,
} from '@/entities/users/helpers';
import * as users from '@/entities/users/selectors';
import { completeState } from '@/store/root-reducer';
import type { PartialState, StoreState } from '@/store/state';
import { makeMember, makeTeamMember, makeUser } from '@/testing/fixtures';

const DAY = 24 * 60 * 60 * 1000;
const me = makeUser('me', {
  first_name: 'Ada',
  notify_props: { mention_keys: 'lunch,boss', first_name: 'true', channel: 'true' },
});
const admin = makeUser('zoe', { roles: 'system_user system_admin' });
const gone = makeUser('ben', { delete_at: 5 });

function withUsers(list: UserRecord[], entities: PartialState['entities'] = {}): StoreState {
  const profiles = Object.fromEntries(list.map((user) => [user.id, user]));
  return completeState({ entities: { ...entities, users: { currentUserId: 'me', profiles, ...entities.users } } });
}

test.each<[string, Partial<UserRecord>, string, string]>([
  ['the nickname', { nickname: 'Addie', first_name: 'Ada' }, 'nickname_full_name', 'Addie'],
  ['the full name without a nickname', { first_name: 'Ada', last_name: 'Lee' }, 'nickname_full_name', 'Ada Lee'],
  ['the username when all names are blank', { first_name: ' ' }, 'full_name', 'me'],
  ['the username in an unknown mode', { nickname: 'Addie' }, 'something', 'me'],
])('a user is shown by %s', (_, members, mode, expected) => {
  expect(displayUsername(makeUser('me', members), mode)).toBe(expected);
});

test('nobody is called "Someone" unless the caller wants no name', () => {
  expect(displayUsername(undefined, 'username')).toBe('Someone');
  expect(displayUsername(undefined, 'username', false)).toBe('');
});

test('a typed term finds parts of usernames, names and the domain of the address', () => {
  const dotted = makeUser('1', { username: 'anna.maria.s', email: 'am@corp.example', last_name: 'Smith' });
  const other = makeUser('2', { username: 'other', email: 'o@home.example' });
  const found = (term: string) => filterProfilesMatchingTerm([dotted, undefined, other], term).map(({ id }) => id);
  expect(getSuggestionsSplitBy('a.b.c', '.')).toEqual(['a.b.c', '.b.c', 'b.c', '.c', 'c']);
  expect(['@Maria', '.maria', 'corp.', 'SMI', '', 'aria'].map(found)).toEqual([
    ['1'],
    ['1'],
    ['1'],
    ['1'],
    ['1', '2'],
    [],
  ]);
});

test('a role counts only by its whole name', () => {
  expect(isSystemAdmin('system_user system_admin_viewer')).toBe(false);
});

test('one entry of a user leaves the given list', () => {
  const list = [me, gone, me];
  expect(removeUserFromList('me', list)).toBe(list);
  expect(list).toEqual([me, gone]);
});

test('0 is an answer about work, and old industries are none', () => {
  const answers = { occupation_id: 0, position_id: 0 };
  expect(hasEmploymentInfo(makeUser('1', { ...answers, industry_id: 100 }))).toBe(true);
  expect(hasEmploymentInfo(makeUser('1', { ...answers, industry_id: 12 }))).toBe(false);
  expect(getPositionNameId(makeUser('1', answers))).toBe('mobile.employment_info.position.c_level');
});

test('the work address tells how a user has registered', () => {
  const byCompany = makeUser('1', { company_email: '1@example.com' });
  expect([me, byCompany].map(isUserRegisteredByPrivateEmail)).toEqual([true, false]);
  expect([me, byCompany].map(isUserRegisteredByCompanyEmail)).toEqual([false, true]);
});

test('the words that mention the user come in their order and once', () => {
  const keys = (user: UserRecord) => users.getCurrentUserMentionKeys(withUsers([user])).map(({ key }) => key);
  expect(keys(me)).toEqual(['lunch', 'boss', 'Ada', '@channel', '@all', '@here', '@me']);
  expect(keys(makeUser('me', { notify_props: { mention_keys: '@me,lunch' } }))).toEqual(['@me', 'lunch']);
  expect(users.getCurrentUserMentionKeys(withUsers([]))).toEqual([]);
});

test('roles of the team, the channel and the system make one text', () => {
  const teams = { currentTeamId: 'team', myMembers: { team: makeTeamMember('team') } };
  const channels = { currentChannelId: 'town', myMembers: { town: makeMember('town') } };
  expect(users.getCurrentUserRoles(withUsers([me], { teams }))).toBe('team_user system_user');
  expect(users.getCurrentUserRoles(withUsers([me], { teams, channels }))).toBe('team_user channel_user system_user');
});

test.each<[string, Partial<UserRecord>, Record<string, string>, boolean]>([
  ['terms that are switched off', { terms_of_service_id: 'old' }, { EnableCustomTermsOfService: 'false' }, false],
  ['terms that have changed', { terms_of_service_id: 'old' }, {}, true],
  ['terms accepted yesterday', { terms_of_service_id: 'new', terms_of_service_create_at: Date.now() - DAY }, {}, false],
  [
    'terms accepted too long ago',
    { terms_of_service_id: 'new', terms_of_service_create_at: Date.now() - 9 * DAY },
    {},
    true,
  ],
])('%s', (_, members, config, expected) => {
  const general = {
    config: {
      EnableCustomTermsOfService: 'true',
      CustomTermsOfServiceId: 'new',
      CustomTermsOfServiceReAcceptancePeriod: '7',
      ...config,
    },
  };
  expect(users.shouldShowTermsOfService(withUsers([makeUser('me', members)], { general }))).toBe(expected);
});

test('lists of profiles skip who is not loaded and keep their object while nothing changes', () => {
  const sets = { profilesInChannel: { town: new Set(['zoe', 'unknown', 'me', 'ben']) } };
  const getProfiles = users.makeGetProfilesInChannel();
  const state = withUsers([me, admin, gone], { users: sets });
  const ids = (list: UserRecord[]) => list.map(({ id }) => id);
  expect(ids(getProfiles(state, 'town'))).toEqual(['ben', 'me', 'zoe']);
  expect(ids(getProfiles(state, 'town', true))).toEqual(['me', 'zoe']);
  expect(getProfiles(state, 'elsewhere')).toEqual([]);

  const getOwn = users.makeGetProfilesInChannel();
  const before = getOwn(state, 'town');
  expect(getOwn(withUsers([me, admin, gone, makeUser('new')], { users: sets }), 'town')).toBe(before);
});

test('profiles can be narrowed to a part of the roles and to the deactivated', () => {
  const state = withUsers([me, admin, gone]);
  expect(contract.getProfiles(state, { role: 'admin' })).toEqual([admin]);
  expect(contract.searchProfiles(state, '@', true, { inactive: true })).toEqual([gone]);
});

test('a word from a message that is a member of every object names nobody', () => {
  const find = users.makeGetProfilesByIdsAndUsernames();
  const wanted = { allUserIds: ['zoe', 'nobody'], allUsernames: ['constructor', 'me'] };
  expect(find(withUsers([me, admin]), wanted)).toEqual([admin, me]);
});

test('industries are found by number and grouped by their own id', () => {
  const industry = (id: number): Industry => ({ id, display_name: `Industry ${id}`, image_path: '' });
  const occupation = { id: 1, display_name: 'Driver', industry_id: 100 };
  const employmentInfo = { industries: [0, 99, 100, 101].map(industry), occupations: [occupation] };
  const state = withUsers([{ ...me, industry_id: 0 }], { employmentInfo });
  expect(users.getCurrentUserIndustryName(state)).toBe('Industry 0');
  expect(users.getCurrentUserOccupationName(state)).toBeNull();
  expect(users.getNewOccupations(state)).toEqual({ 100: [occupation], 101: [] });
});
