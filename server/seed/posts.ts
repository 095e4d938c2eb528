/*
 * Fills the channels with posts: bulletins with comments and votes, a long chat, direct and group
 * conversations, the samples, and then anna's notifications. Posts are placed by their age,
 * counted back from now, and are found again by name through sid. The steps of seedPosts depend on
 * their order: notifications look up finished posts, count derives the counters from what is
 * stored, and leaveUnread takes some back for anna. The teams and their channels must already
 * exist; seedDirect adds those of the conversations on the way.
 */
import { General } from '@/client/constants/general';
import { POST_TYPES } from '@/client/constants/posts';
import type { ActivityNotification } from '@/client/records';
import { sid } from '../ids';
import { counts } from '../posts/create';
import { reviewPost } from '../routes/teams';
import type { StoredPost, World } from '../world';
import { seedFile } from './files';
import { seedDirect } from './places';
import { seedSamples } from './samples';
import * as texts from './texts';
import { DAY, HOUR, MINUTE, put, react } from './write';

const pad = (number: number) => String(number).padStart(3, '0');
/**
 * Goes round the list, so an index past the end starts again at the front. The index must be a
 * whole number of 0 or more; a fraction finds no item and ends in the same error as an empty list.
 */
const pick = <T>(list: readonly T[], index: number): T => {
  const item = list[index % list.length];
  if (item === undefined) throw new Error('The list is empty.');
  return item;
};

const WRITERS = ['ben', 'carl', 'hugo', 'dora', 'fay', 'iris', 'kira', 'lars', 'pelle', 'sora'];

function seedBoard(world: World): void {
  const bulletin = (name: string, channel: string, author: string, age: number, fields: Partial<StoredPost> = {}) => {
    const { title, message } = texts.bulletins[name] ?? {};
    return put(world, name, channel, author, age, { title, message, ...fields });
  };

  /** Comments follow their post in equal steps; an empty one is a sticker. */
  const comment = (root: StoredPost, name: string, authors: string[], step: number) => {
    texts.bulletins[name]?.comments?.forEach((message, index) => {
      const sticker = message === '' && { type: POST_TYPES.STICKER_POST, props: { stickerId: sid('stic', 'office1') } };
      // The steps count from the post: talk is 5 minutes old with steps of a minute, so its third
      // comment is 2 minutes old. The post must be older than all its steps together, or the last
      // comments lie in the future.
      const age = world.now() - root.create_at - step * (index + 1);
      const fields = { root_id: root.id, message, ...sticker };
      put(world, `${name}${index + 1}`, channelName(root), pick(authors, index), age, fields);
    });
  };
  // Works for posts in the commons alone, as the team is fixed.
  const channelName = (post: StoredPost) => `commons ${world.channels.get(post.channel_id)?.name}`;

  const talk = bulletin('salary-talk', 'commons pay', 'ben', 5 * MINUTE);
  comment(talk, 'salary-talk', ['carl', 'hugo', 'dora'], MINUTE);
  // Comments are named after their post plus a number from 1, so this is the third one.
  const list = world.posts.get(sid('post', 'salary-talk3'));
  if (list) list.file_ids = [seedFile(world, list, 'plan.png')];
  react(world, talk, ['anna', 'carl', 'dora', 'fay', 'hugo', 'iris', 'kira'], 'vote_up');
  react(world, talk, ['lars'], 'vote_down');
  bulletin('first-week', 'commons careers', 'carl', 20 * MINUTE);
  bulletin('press-link', 'commons remote', 'ben', HOUR);
  bulletin('page-link', 'commons careers', 'hugo', 2 * HOUR);
  const desk = bulletin('desk-photo', 'commons careers', 'ben', 3 * HOUR);
  desk.file_ids = [seedFile(world, desk, 'desk.png')];
  bulletin('talk-video', 'commons remote', 'carl', 4 * HOUR);
  // The review has to be in the world before the posts are seeded, otherwise this bulletin is left
  // out.
  const review = world.reviews.find(({ id }) => id === sid('revi', 'quillmere1'));
  if (review) {
    const { type, props } = reviewPost(world, review);
    bulletin('quillmere-review', 'commons reviews', 'reviewer', 6 * HOUR, { type, props });
  }
  comment(bulletin('my-question', 'commons careers', 'anna', 8 * HOUR), 'my-question', ['hugo', 'ben'], 3.5 * HOUR);
  bulletin('blocked', 'commons careers', 'mila', 10 * HOUR);
  bulletin('depot-plan', 'tarnvik bulletin', 'ben', DAY);
  const thread = bulletin('long-thread', 'commons pay', 'hugo', 2 * DAY);
  comment(thread, 'long-thread', ['anna', 'ben', 'anna', ...WRITERS], HOUR);
  bulletin('last-year', 'commons careers', 'anna', 400 * DAY);

  for (let number = 1; number <= 118; number += 1) {
    const others = ['commons pay', 'commons remote', 'commons bulletin'];
    // Even numbers are halved, which keeps the index whole: 2 gives 1, commons remote, 4 gives 2,
    // commons bulletin, and 6 wraps round to commons pay.
    const channel = number % 2 === 1 ? 'commons careers' : pick(others, number / 2);
    // Spreads the posts evenly: number 1 is 11 hours old and number 118 is 60 days old, with about
    // 12.2 hours between two.
    const age = 11 * HOUR + ((60 * DAY - 11 * HOUR) * (number - 1)) / 117;
    put(world, `filler${pad(number)}`, channel, pick(WRITERS, number), age, {
      title: pick(texts.questions, number - 1),
      message: number % 6 === 0 ? texts.interviewThought : pick(texts.thoughts, number),
    });
  }
}

function seedChat(world: World): void {
  for (let number = 1; number <= 140; number += 1) {
    // Number 140 is the newest at one minute, and each lower number is about 31 minutes older.
    // Number 138, which mentions anna, is thus among the last five, the ones leaveUnread later
    // marks unread with one mention.
    const age = MINUTE + ((140 - number) * 3 * DAY) / 140;
    const message = number === 138 ? texts.mentionOfAnna : pick(texts.chatter, number);
    put(world, `general${pad(number)}`, 'commons general', pick(['ben', ...WRITERS], number), age, { message });
  }
  put(world, 'join-me', 'commons photo-club', 'hugo', 2 * DAY, { message: texts.joinMe });

  // The last of the people gives the posts their ids, as in bendirect1 or carlgroup1, and so must
  // not end two conversations of the same kind.
  const converse = (people: string[], lines: string[], authors: string[]) => {
    const channel = seedDirect(world, people);
    // Must match the text from which seedDirect derives the id of the channel.
    const name = people.length > 2 ? `gm ${people.join(' ')}` : `dm ${people.join(' ')}`;
    lines.forEach((message, index) => {
      const id = `${people.at(-1)}${people.length > 2 ? 'group' : 'direct'}${index + 1}`;
      put(world, id, name, pick(authors, index), (lines.length - index) * 10 * MINUTE, { message });
    });
    // For a group, each of its people gets a preference named after the channel. For a direct
    // channel only anna gets one, named after the other person.
    if (channel.type === General.GM_CHANNEL) {
      for (const person of people) {
        const user_id = sid('user', person);
        world.setPreference({ user_id, category: 'group_channel_show', name: channel.id, value: 'true' });
      }
      return;
    }
    const other = sid('user', people.at(-1) ?? '');
    world.setPreference({ user_id: sid('user', 'anna'), category: 'direct_channel_show', name: other, value: 'true' });
  };
  converse(['anna', 'ben'], texts.directs.ben, ['ben', 'anna', 'ben']);
  converse(['anna', 'anna'], texts.directs.anna, ['anna']);
  converse(['anna', 'nils'], texts.directs.nils, ['anna']);
  const type = 'system_auto_responder';
  put(world, 'automatic-reply', 'dm anna nils', 'nils', 9 * MINUTE, { type, message: texts.automaticReply });
  converse(['anna', 'olga'], texts.directs.olga, ['anna']);
  converse(['anna', 'ben', 'carl'], texts.directs.group, ['ben', 'carl']);
}

function seedNotifications(world: World): void {
  Object.entries(texts.notifications).forEach(([name, { title, post: about }], index) => {
    const post = world.posts.get(sid('post', about));
    if (!post) throw new Error(`There is no post "${about}".`);
    // The name carries data: what follows its first letter is the type, and a first letter r means
    // read.
    const type = Number(name.slice(1));
    const isVote = type > General.NOTIFICATION_TYPE.POST_COMMENT_REPLY;
    // Votes get times of their own, an hour further back for each place in the list; the other
    // kinds take the time of their post.
    const time = isVote ? world.now() - (index + 1) * HOUR : post.create_at;
    const notification: ActivityNotification = {
      id: sid('note', name),
      user_id: sid('user', 'anna'),
      type,
      post_id: post.id,
      root_post_id: post.root_id || post.id,
      channel_id: post.channel_id,
      team_id: sid('team', 'commons'),
      title,
      message: post.message,
      props: {},
      is_read: name.startsWith('r'),
      create_at: time,
      update_at: time,
    };
    world.notifications.push(notification);
  });
  world.notifications.sort((a, b) => b.create_at - a.create_at);
}

/** Brings the counters of channels and members in line with the posts; everything is read. */
function count(world: World): void {
  // Relies on postsIn giving the oldest post first, so that the last one dates the channel. A
  // channel without counted posts gets 0.
  for (const channel of world.channels.values()) {
    const posts = world.postsIn(channel.id).filter(counts);
    channel.total_msg_count = posts.length;
    channel.last_post_at = posts.at(-1)?.create_at ?? 0;
    for (const member of world.membersOf(channel.id).values()) member.msg_count = posts.length;
  }
}

/**
 * Has to run after count, since it subtracts from the full msg_count. The last visit is put just
 * before the first unread post, so that this post and the later ones are newer than it. With fewer
 * posts than messages nothing changes. messages must be at least 1, because at(0) would pick the
 * oldest post.
 */
function leaveUnread(world: World, channel: string, messages: number, mentions: number): void {
  const member = world.membership(sid('chan', channel), sid('user', 'anna'));
  const first = world.postsIn(sid('chan', channel)).at(-messages);
  if (!member || !first) return;
  member.msg_count -= messages;
  member.mention_count = mentions;
  member.last_viewed_at = first.create_at - 1;
}

export function seedPosts(world: World): void {
  seedBoard(world);
  seedChat(world);
  seedSamples(world);
  seedNotifications(world);
  count(world);
  leaveUnread(world, 'commons general', 5, 1);
  leaveUnread(world, 'dm anna ben', 1, 1);
}
