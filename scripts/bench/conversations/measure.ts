import {
  getChatBadgeCount,
  getDirectChannelIds,
  getGeneralChannelIds,
} from '../../../src/channels/list/conversation-sections';
import { completeState } from '../../../src/store/root-reducer';
import type { StoreState } from '../../../src/store/state';
import { makeChannel, makeMember, makePost, makeTeam, makeTeamMember, makeUser } from '../../../src/testing/fixtures';

const CHANNELS = 1000;
const ROUNDS = 200;

function createState(): StoreState {
  const ids = Array.from({ length: CHANNELS }, (_, index) => `channel${index}`);
  const channels = ids.map((id, index) =>
    makeChannel(id, { display_name: `Room ${(index * 7919) % CHANNELS}`, type: index % 3 ? 'O' : 'P' }),
  );
  return completeState({
    entities: {
      users: { currentUserId: 'me', profiles: { me: makeUser('me') } },
      teams: {
        currentTeamId: 'team',
        teams: { team: makeTeam('team') },
        myMembers: { team: makeTeamMember('team') },
      },
      channels: {
        channels: Object.fromEntries(channels.map((channel) => [channel.id, channel])),
        channelsInTeam: { team: new Set(ids) },
        myMembers: Object.fromEntries(ids.map((id) => [id, makeMember(id)])),
      },
    },
  });
}

/** The state after a message has come to one of the channels. */
function receivePost({ entities, ...rest }: StoreState, round: number): StoreState {
  const { channels, posts } = entities;
  const id = `channel${round % CHANNELS}`;
  const channel = channels.channels[id] ?? makeChannel(id);
  const post = makePost(`post${round}`, { channel_id: id, create_at: round });
  const counted = { ...channel, total_msg_count: channel.total_msg_count + 1, last_post_at: round };
  return {
    ...rest,
    entities: {
      ...entities,
      channels: { ...channels, channels: { ...channels.channels, [id]: counted } },
      posts: {
        ...posts,
        posts: { ...posts.posts, [post.id]: post },
        postsInChannel: { ...posts.postsInChannel, [id]: [{ order: [post.id], recent: true }] },
        lastPostTimes: { ...posts.lastPostTimes, [id]: round },
      },
    },
  };
}

/** The median time of the list and the badge after each new message, in milliseconds. */
export function measure(): number {
  let state = createState();
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const start = performance.now();
    getDirectChannelIds(state);
    getGeneralChannelIds(state);
    getChatBadgeCount(state);
    times.push(performance.now() - start);
    state = receivePost(state, round);
  }
  return times.sort((a, b) => a - b)[ROUNDS / 2] ?? 0;
}
