import type { AnyAction } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { views } from '@/store/reducers/views/views';
import type { ViewsState } from '@/store/state';
import { replay } from '@/testing/replay';

const select = (id: string, read = 0, mentions = 0, level = 'all', teamId = 'team') => ({
  type: 'SELECT_CHANNEL',
  data: id,
  extra: {
    channel: { id, total_msg_count: 3 },
    member: { channel_id: id, msg_count: read, mention_count: mentions, notify_props: { mark_unread: level } },
    teamId,
  },
});
const kept = (state: ViewsState) => state.channel.keepChannelIdAsUnread;
const lastChannels = (state: ViewsState) => state.team.lastChannelForTeam;
const feed = (state: ViewsState) => state.channel.homeChannelId;

test.each<[string, AnyAction[], (state: ViewsState) => unknown, unknown]>([
  ['an unread channel stays listed as unread while it is open', [select('a')], kept, { id: 'a', hadMentions: false }],
  ['where only mentions count, messages do not keep it', [select('b'), select('a', 0, 0, 'mention')], kept, null],
  ['mentions do', [select('a', 3, 2, 'mention')], kept, { id: 'a', hadMentions: true }],
  ['a channel chosen by its id alone', [{ type: 'SELECT_CHANNEL', data: 'a' }], kept, { id: 'a', hadMentions: false }],
  ['no channel chosen', [select('a'), { type: 'SELECT_CHANNEL', data: '' }], kept, { id: 'a', hadMentions: false }],
  ['a post jumped to', [select('a'), { type: 'RECEIVED_FOCUSED_POST', data: 'post' }], kept, null],
  [
    'a team remembers its last five channels, the newest first',
    ['a', 'b', 'c', 'd', 'e', 'b', 'f'].map((id) => select(id)),
    lastChannels,
    { team: ['f', 'b', 'e', 'd', 'c'] },
  ],
  [
    'a channel can be forgotten',
    [select('a'), select('b'), { type: 'REMOVE_LAST_CHANNEL_FOR_TEAM', data: { teamId: 'team', channelId: 'b' } }],
    lastChannels,
    { team: ['a'] },
  ],
  [
    'an emoji used again moves to the front',
    ['sun', 'moon', 'star', 'sun'].map((emoji) => ({ type: 'ADD_RECENT_EMOJI', emoji })),
    (state) => state.recentEmojis,
    ['sun', 'star', 'moon'],
  ],
  [
    'another home feed',
    [{ type: 'SORT_CHANNEL', data: General.HOME_CHANNEL_ID.HOT }],
    feed,
    General.HOME_CHANNEL_ID.HOT,
  ],
  ['no home feed is the newest posts', [{ type: 'SORT_CHANNEL' }], feed, General.HOME_CHANNEL_ID.DEFAULT],
  [
    'a reply ends with anything but an id',
    [
      { type: 'REPLY_POST_CHANGED', data: 'post' },
      { type: 'REPLY_POST_CHANGED', data: { id: 'post' } },
    ],
    (state) => state.post.replyPostAction,
    null,
  ],
  [
    'a user without a language leaves the one in use',
    [
      { type: 'RECEIVED_ME', data: { id: 'me', locale: 'ja' } },
      { type: 'RECEIVED_ME', payload: { id: 'me', locale: '' } },
    ],
    (state) => state.i18n.locale,
    'ja',
  ],
])('%s', (_, actions, view, expected) => {
  expect(view(replay(views, actions))).toEqual(expected);
});
