import type { ClientConfig, PreferenceRecord } from '@/client/records';
import * as contract from '@/entities/preferences/contract-selectors';
import * as preferences from '@/entities/preferences/selectors';
import { themes } from '@/entities/preferences/theme';
import { completeState } from '@/store/root-reducer';
import type { DevicePreference, StoreState } from '@/store/state';
import { makePreferences } from '@/testing/fixtures';

type Choices = {
  account?: Record<string, PreferenceRecord>;
  device?: Record<string, DevicePreference>;
  config?: ClientConfig;
};

const choose = ({ account = {}, device = {}, config = {} }: Choices): StoreState =>
  completeState({
    entities: {
      general: { config },
      users: { currentUserId: 'me' },
      preferences: { myPreferences: account, devicePreferences: device },
    },
  });

const ofAccount = (value: string) => makePreferences(['native_theme', 'me', value]);
const ofDevice = (value: string) => ({ 'native_theme--': { category: 'native_theme', name: '', value } });

test.each<[string, Choices, 'default' | 'dark']>([
  ['account before device', { account: ofAccount('dark'), device: ofDevice('light') }, 'dark'],
  ['device before server', { device: ofDevice('light'), config: { DefaultTheme: 'dark' } }, 'default'],
  ['device when the account has an empty choice', { account: ofAccount(''), device: ofDevice('dark') }, 'dark'],
  ['server last', { config: { DefaultTheme: 'dark' } }, 'dark'],
  ['light for a theme that does not exist', { config: { DefaultTheme: 'constructor' } }, 'default'],
])('the theme: %s', (_, choices, expected) => {
  expect(preferences.getTheme(choose(choices))).toEqual(themes[expected]);
});

test('an unrelated preference leaves the theme and the lists the same objects', () => {
  const account = makePreferences(['favorite_channel', 'town', 'true'], ['favorite_channel', 'old', 'false']);
  const before = choose({ account });
  const after = choose({ account: { ...account, ...makePreferences(['flagged_post', 'p', 'true']) } });
  expect(preferences.getFavoritesPreferences(before)).toEqual(['town']);
  expect(preferences.getFavoritesPreferences(after)).toBe(preferences.getFavoritesPreferences(before));
  expect(preferences.getTheme(after)).toBe(preferences.getTheme(before));
});

test('only "false" switches a preference off', () => {
  const state = choose({ account: makePreferences(['a', 'zero', '0'], ['a', 'off', 'false']) });
  expect(['zero', 'off', 'absent'].map((name) => preferences.getBool(state, 'a', name, true))).toEqual([
    true,
    false,
    true,
  ]);
  expect(preferences.getBool(state, 'a', 'absent')).toBe(false);
});

const shown = makePreferences(['sidebar_settings', 'show_unread_section', 'true']);
const arranged = (value: string) => makePreferences(['sidebar_settings', '', value]);

test.each<[string, Choices, Partial<contract.SidebarPreferences>]>([
  ['as the server has it', { config: { ExperimentalGroupUnreadChannels: 'default_on' } }, { unreads_at_top: 'true' }],
  ['off by default', { config: { ExperimentalGroupUnreadChannels: 'default_off' } }, { unreads_at_top: 'false' }],
  [
    'off when it is disabled',
    { account: shown, config: { ExperimentalGroupUnreadChannels: 'disabled' } },
    { unreads_at_top: 'false' },
  ],
  ['as it was stored', { account: arranged('{"grouping":"never","sorting":"recent"}') }, { sorting: 'recent' }],
  ['built in when the stored text is broken', { account: arranged('{"sorting"') }, { sorting: 'alpha' }],
])('the sidebar is arranged %s', (_, choices, expected) => {
  expect(contract.getSidebarPreferences(choose(choices))).toMatchObject(expected);
});

test('people are named as the user wants, else as the server does', () => {
  const config = { TeammateNameDisplay: 'full_name' };
  const account = makePreferences(['display_settings', 'name_format', 'nickname_full_name']);
  const named = [{ account, config }, { config }, {}].map((choices) =>
    preferences.getTeammateNameDisplaySetting(choose(choices)),
  );
  expect(named).toEqual(['nickname_full_name', 'full_name', 'username']);
});
