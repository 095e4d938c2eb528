import { getChatBadgeCount, getDirectChannelIds, getGeneralChannelIds } from '@/channels/list/conversation-sections';
import { formatUnreadCount, getChannelUnreads } from '@/channels/list/unread-count';
import { keyBy } from '@/entities/general/key-by';
import { completeState } from '@/store/root-reducer';
import { makeChannel, makeMember, makePost, makePreferences, makeUser } from '@/testing/fixtures';

const muted = { notify_props: { mark_unread: 'mention' } };

test.each([
  ['nothing unread', 5, { msg_count: 5 }, 0, false],
  ['three unread', 5, { msg_count: 2 }, 3, true],
  ['a muted channel with unread messages', 5, { msg_count: 2, ...muted }, 0, false],
  ['a muted channel with a mention', 5, { msg_count: 2, mention_count: 1, ...muted }, 0, true],
  ['more read than the channel knows of', 5, { msg_count: 9 }, 0, false],
])('%s', (_name, total_msg_count, membership, unreadMsgs, showChannelAsUnread) => {
  const channel = makeChannel('town', { total_msg_count });
  expect(getChannelUnreads(channel, makeMember('town', membership))).toMatchObject({ unreadMsgs, showChannelAsUnread });
});

test('counts up to a hundred', () => {
  expect([formatUnreadCount(100), formatUnreadCount(101)]).toEqual(['100', '100+']);
});

test('lists open conversations and joined channels of the team by their newest message', () => {
  const channels = [
    makeChannel('quiet', { last_post_at: 10 }),
    makeChannel('busy', { last_post_at: 20 }),
    makeChannel('browsed', { last_post_at: 99 }),
    makeChannel('friend', { last_post_at: 30, type: 'D', team_id: '', name: 'ben__me' }),
    makeChannel('closed', { last_post_at: 99, type: 'D', team_id: '', name: 'cy__me' }),
    makeChannel('archived', { last_post_at: 99, delete_at: 1 }),
    makeChannel('gone', { last_post_at: 99, type: 'D', team_id: '', name: 'di__me' }),
    makeChannel('elsewhere', { last_post_at: 99, team_id: 'other' }),
    makeChannel('board', { last_post_at: 99, type: 'B' }),
    makeChannel('everybody', { last_post_at: 99, name: 'general' }),
    makeChannel('colleagues', { last_post_at: 99, name: 'general', team_id: 'company' }),
  ];
  const state = completeState({
    entities: {
      teams: { currentTeamId: 'team', currentCompanyTeamId: 'company' },
      channels: {
        channels: keyBy(channels, ({ id }) => id),
        channelsInTeam: {
          '': new Set(['friend', 'closed', 'gone']),
          team: new Set(['quiet', 'busy', 'archived', 'browsed', 'board', 'everybody']),
          company: new Set(['colleagues']),
          other: new Set(['elsewhere']),
        },
        myMembers: keyBy(
          channels.filter(({ id }) => id !== 'browsed').map(({ id }) => makeMember(id)),
          ({ channel_id }) => channel_id,
        ),
      },
      users: {
        currentUserId: 'me',
        profiles: { ben: makeUser('ben'), cy: makeUser('cy'), di: makeUser('di', { delete_at: 1 }) },
      },
      preferences: { myPreferences: makePreferences(['direct_channel_show', 'cy', 'false']) },
      posts: { posts: { news: makePost('news', { channel_id: 'quiet', create_at: 40 }) } },
    },
  });
  expect(getDirectChannelIds(state)).toEqual(['quiet', 'friend', 'busy']);
  expect(getGeneralChannelIds(state)).toEqual(['everybody', 'colleagues']);

  // Only these make the button to the list tell of new messages.
  const countAfterNews = (id: string) => {
    const { entities } = state;
    const channel = { ...makeChannel(id), ...entities.channels.channels[id], total_msg_count: 3 };
    const withNews = { ...entities.channels, channels: { ...entities.channels.channels, [id]: channel } };
    return getChatBadgeCount({ ...state, entities: { ...entities, channels: withNews } });
  };
  expect(['friend', 'quiet', 'colleagues', 'board', 'elsewhere', 'closed'].map(countAfterNews)).toEqual([
    3, -1, -1, 0, 0, 0,
  ]);
});
