import { General } from '@/client/constants/general';
import type { ChannelRecord, SearchedPosts } from '@/client/records';
import type { Call } from '../http';
import type { StoredPost, World } from '../world';
import { orderedPosts } from './answer';
import { isSystemPost } from './pages';

type Term = { text: string; matches: (post: StoredPost) => boolean };
type Query = {
  terms: Term[];
  from: string[];
  in: string[];
  after: number;
  before: number;
};

const DAY = 24 * 3600 * 1000;
const escapePattern = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** Finds the text where a word begins with it, or only where it is a whole one. */
export const wordPattern = (text: string, isWhole: boolean, flags = 'iu'): RegExp =>
  new RegExp(`(?<![\\p{L}\\p{N}_])${escapePattern(text)}${isWhole ? '(?![\\p{L}\\p{N}_])' : ''}`, flags);

/** No message holds a longer word, and no pattern of any length. */
const LONGEST_TERM = 4000;

/** Words match from their beginning, phrases and hashtags as a whole. */
function term(text: string): Term {
  const bare = text.replace(/^"|"$/g, '');
  if (bare.length > LONGEST_TERM) return { text: bare, matches: () => false };
  const pattern = wordPattern(bare, /^["#]/.test(text));
  return { text: bare, matches: (post) => pattern.test(`${post.title}\n${post.message}`) };
}

/** The time at which a day (2026-05-04) begins for the person who searches, or nothing for another text. */
function startOfDay(text: string, offset: number): number | undefined {
  const time = /^\d{4}-\d{1,2}-\d{1,2}$/.test(text)
    ? Date.parse(`${text.replace(/-(\d)(?=-|$)/g, '-0$1')}Z`)
    : Number.NaN;
  return Number.isNaN(time) ? undefined : time - offset * 1000;
}

function parse(text: string, offset: number): Query {
  const query: Query = { terms: [], from: [], in: [], after: 0, before: Number.POSITIVE_INFINITY };
  // Phones put quotation marks as books have them.
  for (const [part] of text.replace(/[“”„«»]/g, '"').matchAll(/"[^"]+"|(?:from|in|on|before|after):\s*\S+|\S+/gi)) {
    const [, key = '', value = ''] = /^(from|in|on|before|after):\s*(\S+)$/i.exec(part) ?? [];
    const kind = key.toLowerCase();
    const day = startOfDay(value, offset);
    if (kind === 'from') query.from.push(value.replace(/^@/, '').toLowerCase());
    else if (kind === 'in') query.in.push(value.replace(/^[~@]/, '').toLowerCase());
    else if (kind && day !== undefined) {
      if (kind === 'on' || kind === 'after') query.after = Math.max(query.after, kind === 'on' ? day : day + DAY);
      if (kind === 'on' || kind === 'before') query.before = Math.min(query.before, kind === 'on' ? day + DAY : day);
    } else if (!kind && /[\p{L}\p{N}]/u.test(part)) query.terms.push(term(part));
  }
  return query;
}

/** What "in:" may call the channel, without blanks. A conversation has the name of the other person. */
function namesOf(world: World, userId: string, { id, type, name, display_name }: ChannelRecord): string[] {
  if (type !== General.DM_CHANNEL) return [name, display_name.toLowerCase().replace(/\s/g, '')];
  const otherId = world.memberIds(id).find((memberId) => memberId !== userId) ?? userId;
  return [world.users.get(otherId)?.username ?? ''];
}

function searched(world: World, userId: string, teamId: string, query: Query, everywhere: boolean, archived: boolean) {
  return world.channelsOf(userId).filter((channel) => {
    if (channel.delete_at > 0 && !archived) return false;
    if (query.in.length > 0) {
      const inTeam = channel.team_id === teamId || channel.team_id === '';
      return inTeam && namesOf(world, userId, channel).some((name) => query.in.includes(name));
    }
    return everywhere || channel.type === General.BB_CHANNEL;
  });
}

/** Plain text search: the boards, one channel named with "in:", or for mentions all channels of the user. */
export function searchPosts({ world, me, body }: Call, teamId = ''): SearchedPosts {
  const any = body.flag('is_or_search');
  const query = parse(body.text('terms'), body.number('time_zone_offset') ?? 0);
  const perPage = body.number('per_page') ?? 20;
  const start = (body.number('page') ?? 0) * perPage;
  const channels = searched(world, me.id, teamId, query, any, body.flag('include_deleted_channels'));
  const authors = query.from.map((name) => world.userNamed(name)?.id);
  const limited = query.from.length + query.in.length > 0 || query.after > 0 || Number.isFinite(query.before);
  const fits = (post: StoredPost) => {
    if (post.delete_at > 0 || isSystemPost(post)) return false;
    if (authors.length > 0 && !authors.includes(post.user_id)) return false;
    if (post.create_at < query.after || post.create_at >= query.before) return false;
    if (query.terms.length === 0) return limited;
    return any ? query.terms.some(({ matches }) => matches(post)) : query.terms.every(({ matches }) => matches(post));
  };
  const found = channels.flatMap((channel) => world.postsIn(channel.id).filter(fits));
  const page = found.sort((a, b) => b.create_at - a.create_at).slice(start, start + perPage);
  const matches = page.map((post) => {
    return [post.id, query.terms.filter((one) => one.matches(post)).map(({ text }) => text)];
  });
  return { ...orderedPosts(world, page), matches: Object.fromEntries(matches) };
}
