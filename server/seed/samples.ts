/*
 * Writes a run of posts into the channel samples that differ in content and state, from formatted
 * text and files to reactions and notices about members and changes. seedSamples owns a running
 * age, which its add lowers with each post. seedMoves and seedChanges are handed that same add, so
 * their posts continue the sequence. A post put in between moves all those after it closer to now.
 */
import { POST_TYPES } from '@/client/constants/posts';
import { sid } from '../ids';
import type { StoredPost, World } from '../world';
import { seedFile } from './files';
import { crowd } from './people';
import { attachment, changes, samples } from './texts';
import { HOUR, MINUTE, put, react } from './write';

/**
 * There are 40 names, one for each reaction on the post reactions40. Each is paired with a
 * different member of the crowd, so the list must not outgrow the crowd.
 */
const EMOJIS = `smile heart tada thumbsup clap fire rocket star sunny cloud coffee tea cake pizza apple banana cherries
  grapes lemon peach dog cat mouse rabbit fox_face bear panda_face tiger cow pig frog monkey_face penguin bird owl
  turtle snake whale dolphin fish`.split(/\s+/);

const option = (text: string) => ({ text, value: text.toLowerCase() });

/**
 * The '{s}' in the links is a placeholder for the address of the world, so the result has to pass
 * through withAddress before it goes into a post.
 */
const attachments = () => [
  {
    color: 'warning',
    pretext: attachment.pretext,
    author_name: attachment.author,
    author_icon: '{s}/content/illustrations/position/mid_level.png',
    author_link: '{s}/pages/articles/mentors.html',
    title: attachment.title,
    title_link: '{s}/pages/articles/salary.html',
    thumb_url: '{s}/content/illustrations/industry/v1/it.png',
    text: attachment.text,
    fields: attachment.fields,
    footer: attachment.footer,
    footer_icon: '{s}/content/illustrations/position/entry_level.png',
    image_url: '{s}/content/pages/salary.png',
    actions: [
      { id: 'approve', name: attachment.approve, type: 'button' },
      { id: 'form', name: attachment.form, type: 'button' },
      { id: 'size', name: attachment.size, type: 'select', options: attachment.sizes.map(option) },
      { id: 'person', name: attachment.person, type: 'select', data_source: 'users' },
      { id: 'room', name: attachment.room, type: 'select', data_source: 'channels' },
    ],
  },
];

/** The posts of the channel `samples`, one after the other; the last of this list is the newest. */
export function seedSamples(world: World): void {
  // As add takes off 10 minutes beforehand, the first post is 19 hours and 50 minutes old. That
  // leaves room for 119 posts before the age reaches 0.
  let age = 20 * HOUR;
  const add = (name: string, author: string, fields: Partial<StoredPost> = {}) => {
    age -= 10 * MINUTE;
    // A name without a text gives an empty message. fields is spread later, so a message in it
    // wins, as for the replies to thread.
    const message = name in samples ? String(samples[name as keyof typeof samples]) : '';
    return put(world, name, 'commons samples', author, age, { message, ...fields });
  };

  const thread = add('thread', 'ben');
  samples.replies.forEach((message, index) => {
    add(`thread${index + 1}`, ['anna', 'carl', 'hugo', 'ben'][index] ?? 'ben', { root_id: thread.id, message });
  });
  for (const name of ['markdown', 'code12', 'table', 'emoji-only', 'long']) add(name, 'ben');
  const edited = add('edited', 'ben');
  edited.edit_at = edited.create_at + MINUTE;
  edited.update_at = edited.edit_at;
  const deleted = add('deleted', 'ben');
  deleted.delete_at = deleted.create_at + MINUTE;
  deleted.update_at = deleted.delete_at;
  add('pinned', 'ben', { is_pinned: true });
  // The preference is named after the id of the post, so the post has to be made first.
  const flagged = add('flagged', 'ben');
  const flag = { category: 'flagged_post', name: flagged.id, value: 'true' };
  world.setPreference({ user_id: sid('user', 'anna'), ...flag });
  add('sticker', 'ben', { type: POST_TYPES.STICKER_POST, props: { stickerId: sid('stic', 'office2') } });
  const hook = { from_webhook: 'true', override_username: 'builder', override_icon_url: '{s}/content/avatars/10.png' };
  add('webhook', 'newsbot', { props: withAddress(world, hook) });
  add('attachment', 'newsbot', { props: withAddress(world, { from_webhook: 'true', attachments: attachments() }) });
  add('picture-link', 'ben');
  add('page-card', 'ben');
  add('bare-link', 'ben', { withholds: 'metadata' });
  add('permalink', 'ben');
  const pictures = add('pictures5', 'ben');
  // The files are attached in the order of the names.
  pictures.file_ids = ['desk', 'depot', 'plan', 'team', 'view'].map((name) => seedFile(world, pictures, `${name}.png`));
  const files = add('files', 'ben');
  files.file_ids = ['depot.png', 'minutes.pdf', 'notes.txt', 'tour.webm', 'archive.zip'].map((name) =>
    seedFile(world, files, name),
  );
  add('gif', 'ben');
  const bare = add('no-extension', 'ben');
  bare.file_ids = [seedFile(world, bare, 'LICENCE')];
  const soup = add('reactions2', 'ben');
  react(world, soup, ['carl'], 'smile');
  react(world, soup, ['anna'], 'heart');
  const prize = add('reactions40', 'ben');
  // slice gives a list of one username: index 0 is member001 with smile, index 39 is member040
  // with fish.
  for (const [index, emoji] of EMOJIS.entries()) react(world, prize, crowd.slice(index, index + 1), emoji);
  const late = add('late-reactions', 'ben', { withholds: 'reactions' });
  react(world, late, ['carl', 'hugo'], 'heart');
  seedMoves(add);
  seedChanges(add);
}

type Add = (name: string, author: string, fields?: Partial<StoredPost>) => StoredPost;

function seedMoves(add: Add): void {
  // The ids joins1 to joins4 come from this list, and joins5 to joins7 are written out below; a
  // fifth name here would claim joins5 a second time.
  ['dora', 'fay', 'iris', 'kira'].forEach((username, index) => {
    const message = `${username} joined the channel.`;
    add(`joins${index + 1}`, username, { type: POST_TYPES.JOIN_CHANNEL, message, props: { username } });
  });
  add('joins5', 'hugo', {
    type: POST_TYPES.ADD_TO_CHANNEL,
    message: 'lars added to the channel by hugo.',
    props: { username: 'hugo', addedUserId: sid('user', 'lars'), addedUsername: 'lars' },
  });
  add('joins6', 'hugo', {
    type: POST_TYPES.REMOVE_FROM_CHANNEL,
    message: 'mila was removed from the channel.',
    props: { removedUserId: sid('user', 'mila'), removedUsername: 'mila' },
  });
  // seedPlaces gives jonas no membership, which fits this notice.
  const username = 'jonas';
  add('joins7', username, {
    type: POST_TYPES.LEAVE_CHANNEL,
    message: `${username} left the channel.`,
    props: { username },
  });
}

function seedChanges(add: Add): void {
  // The third entry is the ending of the two props. It differs from the word in the message for
  // the name, where the props are old_displayname and new_displayname.
  const kinds = [
    ['header', POST_TYPES.HEADER_CHANGE, 'header'],
    ['purpose', POST_TYPES.PURPOSE_CHANGE, 'purpose'],
    ['name', POST_TYPES.DISPLAYNAME_CHANGE, 'displayname'],
  ] as const;
  kinds.forEach(([kind, type, prop], index) => {
    const [before, after] = changes[kind];
    const message = `hugo updated the channel ${kind} from: ${before} to: ${after}`;
    const props = { username: 'hugo', [`old_${prop}`]: before, [`new_${prop}`]: after };
    add(`changes${index + 1}`, 'hugo', { type, message, props });
  });
}

/**
 * Replaces '{s}' at any depth by working on the JSON text. Properties that are undefined are lost
 * on the way, and an address with a quote or a backslash in it would break the text before it is
 * parsed.
 */
const withAddress = (world: World, props: Record<string, unknown>): Record<string, unknown> =>
  JSON.parse(JSON.stringify(props).replaceAll('{s}', world.address));
