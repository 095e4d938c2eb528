import type { ClientConfig } from '@/client/records';
import {
  canUploadFilesOnMobile,
  getAutolinkedUrlSchemes,
  hasNewPermissions,
  isCompatibleWithJoinViewTeamPermissions,
} from '@/entities/general/selectors';
import * as roles from '@/entities/roles/selectors';
import * as contract from '@/entities/teams/contract-selectors';
import { sectionizeBulletinTeamsByCategory, sortTeamsWithLocale } from '@/entities/teams/helpers';
import * as teams from '@/entities/teams/selectors';
import { completeState } from '@/store/root-reducer';
import type { StoreState } from '@/store/state';
import { makeMember, makeTeam, makeTeamMember, makeUser } from '@/testing/fixtures';

const general = (serverVersion: string, config: ClientConfig = {}): StoreState =>
  completeState({ entities: { general: { serverVersion, config } } });

test.each<[string, boolean, boolean]>([
  ['4.8.1', false, false],
  ['4.8.1.1234', true, false],
  ['4.8.0.dev', true, false],
  ['4.7.9.dev', false, false],
  ['4.9.0', true, false],
  ['5.9.0', true, false],
  ['5.8.2.1234', true, true],
  ['5.10.0', true, true],
  ['', false, false],
])('the server %s has roles: %s, rights to join teams: %s', (version, hasRoles, hasTeamRights) => {
  expect(hasNewPermissions(general(version))).toBe(hasRoles);
  expect(isCompatibleWithJoinViewTeamPermissions(general(version))).toBe(hasTeamRights);
});

test('settings of the server switch files off and add schemes of addresses', () => {
  expect(canUploadFilesOnMobile(general(''))).toBe(true);
  expect(canUploadFilesOnMobile(general('', { EnableMobileFileUpload: 'false' }))).toBe(false);
  const schemes = getAutolinkedUrlSchemes(general('', { CustomUrlSchemes: 'git,smb' }));
  expect(schemes).toEqual(['http', 'https', 'ftp', 'mailto', 'tel', 'git', 'smb']);
});

const role = (name: string, ...permissions: string[]) => ({ id: `id-${name}`, name, permissions });

function withTeams(serverVersion: string, systemPermissions: string[] = []): StoreState {
  const list = [
    makeTeam('mine'),
    makeTeam('left', { delete_at: 5 }),
    makeTeam('open'),
    makeTeam('closed', { allow_open_invite: false }),
  ];
  return completeState({
    entities: {
      general: { serverVersion, config: { SiteURL: 'https://site' } },
      users: { currentUserId: 'me', profiles: { me: makeUser('me') } },
      teams: {
        currentTeamId: 'mine',
        teams: Object.fromEntries(list.map((team) => [team.id, team])),
        myMembers: {
          mine: makeTeamMember('mine', { msg_count: 5 }),
          left: makeTeamMember('left', { msg_count: 5, mention_count: 2 }),
        },
      },
      channels: { myMembers: { town: makeMember('town', { roles: 'channel_user channel_admin' }) } },
      roles: {
        roles: {
          system_user: role('system_user', ...systemPermissions),
          team_user: role('team_user', 'create_post'),
          channel_user: role('channel_user', 'read_channel'),
        },
      },
    },
  });
}

test('a right holds in all places below the one that grants it', () => {
  const state = withTeams('5.10.0', ['view_team']);
  const inTown = (permission: string) =>
    roles.haveIChannelPermission(state, { team: 'mine', channel: 'town', permission });
  expect(['view_team', 'create_post', 'read_channel', 'manage_team'].map(inTown)).toEqual([true, true, true, false]);
  const elsewhere = { team: 'open', channel: 'other', permission: 'create_post' };
  expect(roles.haveIChannelPermission(state, elsewhere)).toBe(false);
  expect(roles.haveISystemPermission(completeState({}), { permission: 'view_team' })).toBe(false);
});

test.each<[string, string, string[], string[]]>([
  ['every open team on an older server', '5.0.0', [], ['open']],
  ['no team without the right', '5.10.0', [], []],
  ['closed teams with their own right', '5.10.0', ['join_private_teams'], ['closed']],
  ['both kinds with both rights', '5.10.0', ['join_private_teams', 'join_public_teams'], ['open', 'closed']],
])('the user can join %s', (_, version, permissions, expected) => {
  expect(contract.getJoinableTeamIds(withTeams(version, permissions))).toEqual(expected);
});

test('a deleted team is not one of mine, its address is that of the server', () => {
  const state = withTeams('');
  expect(teams.getMyTeams(state).map(({ id }) => id)).toEqual(['mine']);
  expect(teams.getCurrentTeamUrl(state)).toBe('https://site/mine');
  expect(teams.getCurrentTeamUrl(general('', { SiteURL: 'https://site' }))).toBe('https://site');
});

test('badges count mentions, and show a dot for other messages', () => {
  const state = withTeams('');
  const getBadge = contract.makeGetBadgeCountForTeamId();
  expect(['mine', 'left', 'open'].map((id) => getBadge(state, id))).toEqual([-1, 2, 0]);
  expect(contract.getChannelDrawerBadgeCount(state)).toBe(2);
});

test('teams sort by the numbers in their names, and by name in addresses when they look the same', () => {
  const list = [
    makeTeam('d', { display_name: 'team 10' }),
    makeTeam('c', { display_name: 'Same' }),
    makeTeam('b', { display_name: 'Same' }),
    makeTeam('a', { display_name: 'Team 2' }),
  ];
  expect(list.sort(sortTeamsWithLocale('en')).map(({ id }) => id)).toEqual(['b', 'c', 'a', 'd']);
});

test('a section of companies ends at its limit', () => {
  const list = ['a', 'b', 'c'].map((id) => makeTeam(id, { category: id === 'c' ? 'food' : 'bank' }));
  expect(sectionizeBulletinTeamsByCategory(list, 1)).toEqual({ bank: [list[0]], food: [list[2]] });
});
