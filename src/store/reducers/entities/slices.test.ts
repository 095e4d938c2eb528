import type { AnyAction } from '@/client/actions/types';
import { entities } from '@/store/reducers/entities/entities';
import { registerNotificationBadge } from '@/store/reducers/entities/notifications';
import type { EntitiesState } from '@/store/state';
import { replay } from '@/testing/replay';

type Case = [string, AnyAction[], (state: EntitiesState) => unknown, unknown];

const expectState = (_: string, actions: AnyAction[], view: Case[2], expected: unknown) => {
  expect(view(replay(entities, actions))).toEqual(expected);
};

const picture = { id: 'f1', name: 'picture' };
const post = (id: string, members = {}) => ({ id, channel_id: 'town', ...members });
const withFiles = { type: 'RECEIVED_POST', data: post('p1', { metadata: { files: [picture] } }) };

describe('files', () => {
  const held = ({ files }: EntitiesState) => [files.files, files.fileIdsByPostId];
  test.each<Case>([
    [
      'a post adds the files that are not known yet',
      [
        { type: 'RECEIVED_UPLOAD_FILES', data: [{ ...picture, clientId: 'local' }] },
        {
          type: 'RECEIVED_POSTS',
          data: { posts: { p1: withFiles.data, p2: post('p2', { metadata: { files: [] } }) } },
        },
      ],
      held,
      [{ f1: { ...picture, clientId: 'local' } }, { p1: ['f1'], p2: [] }],
    ],
    [
      'a deleted post takes its files along',
      [withFiles, { type: 'POST_DELETED', data: post('p1', { file_ids: ['f1'] }) }],
      held,
      [{}, {}],
    ],
    [
      'signing out forgets the last public link',
      [{ type: 'RECEIVED_FILE_PUBLIC_LINK', data: { link: 'https://x' } }, { type: 'LOGOUT_SUCCESS' }],
      (state) => state.files.filePublicLink,
      { link: '' },
    ],
  ])('%s', expectState);
});

describe('typing', () => {
  const event = (type: string, userId: string, now: number) => ({ type, data: { id: 'town', userId, now } });
  test.each<Case>([
    [
      'a stop older than the last event changes nothing',
      [event('typing', 'ben', 1), event('typing', 'ben', 5), event('stop_typing', 'ben', 4)],
      (state) => state.typing,
      { town: { ben: 5 } },
    ],
    [
      'the last one to stop leaves no entry',
      [event('typing', 'ben', 1), event('stop_typing', 'ben', 1)],
      (state) => state.typing,
      {},
    ],
    ['somebody unknown does not type', [event('typing', '', 1)], (state) => state.typing, {}],
  ])('%s', expectState);
});

describe('integrations', () => {
  test.each<Case>([
    [
      'the server’s own commands are replaced, custom ones gathered',
      [
        { type: 'RECEIVED_COMMANDS', data: [{ trigger: 'old' }, { id: 'c1', trigger: 'mine' }] },
        { type: 'RECEIVED_COMMANDS', data: [{ trigger: 'away' }, { id: 'c2', trigger: 'away' }] },
      ],
      ({ integrations }) => [Object.keys(integrations.systemCommands), Object.keys(integrations.commands)],
      [['away'], ['c1', 'c2']],
    ],
    [
      'an archived channel takes its hooks along',
      [
        {
          type: 'RECEIVED_INCOMING_HOOKS',
          data: [
            { id: 'h1', channel_id: 'town' },
            { id: 'h2', channel_id: 'lab' },
          ],
        },
        { type: 'RECEIVED_CHANNEL_DELETED', data: { id: 'town', deleteAt: 1 } },
      ],
      (state) => Object.keys(state.integrations.incomingHooks),
      ['h2'],
    ],
  ])('%s', expectState);
});

describe('emoji', () => {
  test('a name counts as unknown until an emoji of that name arrives', () => {
    const unknown = replay(entities, [{ type: 'CUSTOM_EMOJI_DOES_NOT_EXIST', data: 'party' }]);
    expect(unknown.emojis.nonExistentEmoji).toEqual(new Set(['party']));
    const known = replay(entities, [{ type: 'RECEIVED_CUSTOM_EMOJIS', data: [{ id: 'e1', name: 'party' }] }], unknown);
    expect(known.emojis).toEqual({ customEmoji: { e1: { id: 'e1', name: 'party' } }, nonExistentEmoji: new Set() });
  });
});

describe('search', () => {
  const flag = (...names: string[]) => names.map((name) => ({ category: 'flagged_post', name }));
  const found = (order: string[], isGettingMore: boolean) => ({
    type: 'RECEIVED_SEARCH_POSTS',
    data: { order, matches: isGettingMore ? { c: ['word'] } : null },
    isGettingMore,
  });
  const term = (terms: string, isOrSearch = false) => ({
    type: 'RECEIVED_SEARCH_TERM',
    data: { teamId: 'team', params: { terms, is_or_search: isOrSearch }, isEnd: true },
  });
  test.each<Case>([
    [
      'flagged posts follow the preferences, the last one first',
      [
        {
          type: 'RECEIVED_PREFERENCES',
          data: [...flag('a', 'b'), { category: 'theme', name: 'x' }, ...flag('c', 'a')],
        },
        { type: 'DELETED_PREFERENCES', data: flag('b') },
      ],
      (state) => state.search.flagged,
      ['c', 'a'],
    ],
    [
      'a further page adds what is new',
      [found(['a', 'b'], false), found(['b', 'c'], true)],
      ({ search }) => [search.results, search.matches],
      [['a', 'b', 'c'], { c: ['word'] }],
    ],
    [
      'words searched again keep their place, and clearing a search keeps them',
      [term('one'), term('two'), term('one', true), { type: 'REMOVE_SEARCH_POSTS' }],
      (state) => state.search.recent.team,
      [
        { terms: 'one', isOrSearch: true },
        { terms: 'two', isOrSearch: false },
      ],
    ],
    [
      'pinned posts follow the posts',
      [
        { type: 'RECEIVED_SEARCH_PINNED_POSTS', data: { channelId: 'town', pinned: { order: ['a', 'b'] } } },
        { type: 'RECEIVED_POST', data: post('c', { is_pinned: true }) },
        { type: 'RECEIVED_POST', data: post('b', { is_pinned: false }) },
      ],
      (state) => state.search.pinned,
      { town: ['c', 'a'] },
    ],
  ])('%s', expectState);
});

describe('notifications', () => {
  const notice = (id: string, is_read: boolean) => ({ id, is_read });
  const received = (...data: object[]) => ({ type: 'RECEIVED_NOTIFICATION', data });
  const added = (id: string, is_read = false) => ({ type: 'ADDED_NOTIFICATION', data: notice(id, is_read) });
  const updated = (id: string, is_read: boolean) => ({ type: 'UPDATED_NOTIFICATION', data: notice(id, is_read) });
  const badge = jest.fn();
  registerNotificationBadge(badge);
  beforeEach(() => badge.mockClear());

  test('a new one comes first; one that is held stays as it was', () => {
    const { notifications } = replay(entities, [
      received(notice('a', true), notice('b', false)),
      added('c'),
      added('a'),
    ]).notifications;
    expect(Object.keys(notifications)).toEqual(['a', 'c', 'b']);
    expect(notifications.a?.is_read).toBe(true);
  });

  test.each<[string, AnyAction[], count: number, dots: boolean[]]>([
    ['those of a page count', [received(notice('a', false), notice('b', true))], 1, [true]],
    ['a new one shows the dot again', [received(notice('a', false)), added('b')], 2, [true, true]],
    [
      'the answer and the event that tell of one reading',
      [received(notice('a', false), notice('b', false)), updated('a', true), updated('a', true)],
      1,
      [true],
    ],
    [
      'the last one read elsewhere takes the dot away',
      [received(notice('a', false)), received(notice('a', true))],
      0,
      [true, false],
    ],
    [
      'one read and another one new in the same page',
      [received(notice('a', false), notice('b', true)), received(notice('c', false), notice('a', true))],
      1,
      [true, true],
    ],
    ['signing out', [added('a'), { type: 'LOGOUT_SUCCESS' }], 0, [true, false]],
  ])('%s', (_, actions, count, dots) => {
    expect(replay(entities, actions).notifications.unreadCount).toBe(count);
    expect(badge.mock.calls.flat()).toEqual(dots);
  });
});

test('the settings of one server do not pass to the next', () => {
  const state = replay(entities, [
    { type: 'CLIENT_CONFIG_RECEIVED', data: { SiteName: 'First', EnableCustomEmoji: 'true' } },
    { type: 'CLIENT_CONFIG_RESET' },
    { type: 'CLIENT_CONFIG_RECEIVED', data: { SiteName: 'Second' } },
  ]);
  expect(state.general.config).toEqual({ SiteName: 'Second' });
});

test('GIFs of a term are gathered page by page, also for a word that objects have as a member', () => {
  const gif = (gifId: string, width = 1) => ({ gifId, width, height: 1 });
  const page = (currentPage: number, ...gifItems: object[]) => ({
    type: 'RECEIVE_SEARCH',
    searchText: 'constructor',
    gifItems,
    found: 4,
    count: 2,
    start: currentPage * 2,
    currentPage,
    cursor: '',
  });
  const state = replay(entities, [
    page(0, gif('a'), gif('b', 0)),
    { type: 'REQUEST_SEARCH', searchText: 'constructor' },
    page(1, gif('c'), gif('d')),
  ]);
  expect(Object.entries(state.gifs.search.resultsByTerm ?? {})).toEqual([
    [
      'constructor',
      expect.objectContaining({ items: ['a', 'c', 'd'], pages: { 0: ['a', 'b'], 1: ['c', 'd'] }, moreRemaining: true }),
    ],
  ]);
});

describe('administration', () => {
  const token = (id: string, user_id: string) => ({ id, user_id, is_active: true });
  const row = (cluster_id: string, state: number, name: string) => ({ plugin_id: 'p', cluster_id, state, name });
  test.each<Case>([
    [
      'a list of tokens replaces those of the users that it names',
      [
        { type: 'RECEIVED_USER_ACCESS_TOKENS_FOR_USER', userId: 'ann', data: [token('a1', 'ann'), token('a2', 'ann')] },
        { type: 'RECEIVED_USER_ACCESS_TOKEN', data: token('b1', 'ben') },
        { type: 'RECEIVED_USER_ACCESS_TOKENS', data: [token('a3', 'ann')] },
        { type: 'DISABLED_USER_ACCESS_TOKEN', data: 'b1' },
      ],
      ({ admin }) => [admin.userAccessTokensByUser, Object.keys(admin.userAccessTokens)],
      [
        { ann: { a3: token('a3', 'ann') }, ben: { b1: { ...token('b1', 'ben'), is_active: false } } },
        ['a1', 'a2', 'b1', 'a3'],
      ],
    ],
    [
      'a plug-in is as far as the farthest node of the cluster',
      [{ type: 'RECEIVED_PLUGIN_STATUSES', data: [row('n1', 1, ''), row('n2', 2, 'Polls')] }],
      (state) => state.admin.pluginStatuses.p,
      expect.objectContaining({
        name: 'Polls',
        state: 2,
        active: true,
        instances: [expect.anything(), expect.anything()],
      }),
    ],
    [
      'statistics by day are turned round, others are named',
      [
        { type: 'RECEIVED_SYSTEM_ANALYTICS', name: 'post_counts_day', data: [{ name: 'b' }, { name: 'a' }] },
        {
          type: 'RECEIVED_SYSTEM_ANALYTICS',
          name: 'standard',
          data: [{ name: 'post_count', value: 7 }, { name: 'x' }],
        },
      ],
      (state) => state.admin.analytics,
      { POST_PER_DAY: [{ name: 'a' }, { name: 'b' }], TOTAL_POSTS: 7 },
    ],
    [
      'switching a plug-in leaves the other settings',
      [
        { type: 'RECEIVED_CONFIG', data: { Site: 1, PluginSettings: { Enable: true, PluginStates: { q: 1 } } } },
        { type: 'ENABLED_PLUGIN', data: 'p' },
      ],
      (state) => state.admin.config,
      { Site: 1, PluginSettings: { Enable: true, PluginStates: { q: 1, p: { Enable: true } } } },
    ],
  ])('%s', expectState);
});

test('of a faulty dialog every field that is one can be drawn', () => {
  const elements = [null, { name: 'size', help_text: { en: 'How big' }, options: [null, { text: 1, value: 'one' }] }];
  const data = { trigger_id: 't', dialog: { title: 'Order', elements } };
  const { dialog } = replay(entities, [{ type: 'RECEIVED_DIALOG', data }]).integrations;
  expect(dialog?.dialog.elements).toEqual([
    expect.objectContaining({ name: 'size', display_name: '', options: [{ text: '1', value: 'one' }] }),
  ]);
  expect(dialog?.dialog.elements?.[0]?.help_text).toBeUndefined();
  expect(replay(entities, [{ type: 'RECEIVED_DIALOG', data: 'none' }]).integrations.dialog).toBeNull();
});
