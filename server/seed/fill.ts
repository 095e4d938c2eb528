/*
 * Enlarges an already seeded world in three steps: accounts that join the commons and the target
 * channel, open channels with anna as member, and posts in the target channel. The accounts come
 * first because they then write the posts. The counters of the target channel grow with the posts,
 * and its members are brought up to them at the end.
 */
import { General } from '@/client/constants/general';
import { newId } from '../ids';
import type { Input } from '../input';
import { makePost } from '../posts/create';
import { addMember, makeChannel, makeUser } from '../records';
import type { World } from '../world';
import { bulletins, chatter, questions } from './texts';

/** Adds many records at once, for measurements. The main user is a member of all. */
export function fill(world: World, body: Input) {
  const anna = world.userNamed('anna');
  const general = world.channelNamed(world.commons.id, General.DEFAULT_CHANNEL);
  // An id that matches no channel falls back to the default channel of the commons.
  const channel = world.channels.get(body.text('in')) ?? general;
  if (!anna || !channel) throw new Error('The seed is incomplete.');
  // A count that is missing becomes 0, so its step adds nothing.
  const number = (name: string) => body.number(name) ?? 0;

  const users = Array.from({ length: number('users') }, () => {
    const id = newId();
    const user = makeUser(world, { id, username: `extra${id.slice(0, 12)}`, email: `${id}@post.example` });
    world.addUser(user);
    const flags = { roles: General.TEAM_USER_ROLE, delete_at: 0, scheme_user: true, scheme_admin: false };
    world.teamMembersOf(world.commons.id).set(id, { team_id: world.commons.id, user_id: id, ...flags });
    addMember(world, channel, id);
    return id;
  });
  for (let index = 0; index < number('channels'); index += 1) {
    const name = `extra${newId().slice(0, 12)}`;
    const made = makeChannel(world, {
      type: General.OPEN_CHANNEL,
      name,
      display_name: name,
      team_id: world.commons.id,
      creator_id: anna.id,
    });
    addMember(world, made, anna.id);
  }
  // Each author writes three posts in a row: with two new accounts, posts 0 to 2 are anna's, 3 to
  // 5 and 6 to 8 theirs, and post 9 is anna's again. Without new accounts, up to 20 present
  // members take their place.
  const authors = [anna.id, ...(users.length > 0 ? users : world.memberIds(channel.id).slice(0, 20))];
  const board = channel.type === General.BB_CHANNEL;
  const lines = [...chatter, bulletins['salary-talk']?.message ?? ''];
  for (let index = 0; index < number('posts'); index += 1) {
    const post = makePost(world, {
      channel_id: channel.id,
      user_id: authors[Math.floor(index / 3) % authors.length] ?? anna.id,
      message: lines[index % lines.length] ?? '',
      title: board ? (questions[index % questions.length] ?? '') : '',
    });
    world.storePost(post);
    channel.total_msg_count += 1;
    channel.last_post_at = post.create_at;
  }
  // All of it has been read, so that the measurement starts from a quiet app.
  for (const member of world.membersOf(channel.id).values()) {
    member.msg_count = channel.total_msg_count;
    member.last_viewed_at = channel.last_post_at;
  }
  return { users: users.length };
}
