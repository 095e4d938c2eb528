import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import { General } from '@/client/constants/general';
import type {
  ActivityNotification,
  ChannelMembership,
  ChannelRecord,
  ClientConfig,
  CompanyRating,
  CustomEmojiRecord,
  Dict,
  FileInfo,
  ImageDimensions,
  PostEmbed,
  PostRecord,
  PreferenceRecord,
  ReactionRecord,
  StatusRecord,
  StickerRecord,
  Survey,
  SurveyAnswers,
  TeamMembership,
  TeamRecord,
  UserRecord,
} from '@/client/records';
import { newId } from './ids';

export type Session = { id: string; token: string; user_id: string; device_id: string; expires_at: number };
export type Mail = { to: string; kind: string; code: string; subject: string; at: number };
type TeamMember = Omit<TeamMembership, 'msg_count' | 'mention_count'>;

export type StoredPost = Omit<PostRecord, 'metadata'> & {
  reports: { user_id: string; type: string }[];
  embeds: PostEmbed[];
  images: Dict<ImageDimensions>;
  /** Real servers now and then send posts with less metadata than usual; some seeded posts do the same. */
  withholds: '' | 'metadata' | 'reactions';
};

export type StoredFile = FileInfo & { channel_id: string; data: () => Buffer };
export type Review = CompanyRating & {
  id: string;
  team_id: string;
  user_id: string;
  employee_type: number;
  helpful: string[];
  create_at: number;
};
export type StoredSurvey = Survey & {
  open: boolean;
  /** Opens only for those who have answered this one. */
  after: string;
  /** Answers given before the server started, by choice. */
  counts: Dict<number>;
  answers: Dict<SurveyAnswers>;
};

export const SESSION_LENGTH = 30 * 24 * 3600 * 1000;

/** Everything that the server knows. It lives in memory only and is made anew by every reset. */
export class World {
  readonly users = new Map<string, UserRecord>();
  readonly mfaCodes = new Map<string, string>();
  readonly sessions = new Map<string, Session>();
  readonly statuses = new Map<string, StatusRecord>();
  readonly preferences = new Map<string, Map<string, PreferenceRecord>>();
  readonly teams = new Map<string, TeamRecord>();
  readonly teamMembers = new Map<string, Map<string, TeamMember>>();
  readonly channels = new Map<string, ChannelRecord>();
  readonly channelMembers = new Map<string, Map<string, ChannelMembership>>();
  readonly posts = new Map<string, StoredPost>();
  /** Oldest first, deleted ones included. */
  readonly channelPosts = new Map<string, StoredPost[]>();
  readonly replies = new Map<string, StoredPost[]>();
  readonly reactions = new Map<string, ReactionRecord[]>();
  /** A post that was sent twice is recognised by its author and pending id. */
  readonly pendingPosts = new Map<string, string>();
  readonly files = new Map<string, StoredFile>();
  /** Pictures that people have uploaded, by the id of their user or channel. */
  readonly pictures = new Map<string, { type: string; data: Buffer }>();
  readonly notifications: ActivityNotification[] = [];
  readonly reviews: Review[] = [];
  readonly surveys: StoredSurvey[] = [];
  readonly emojis: CustomEmojiRecord[] = [];
  readonly stickers: StickerRecord[] = [];
  /** The name of a sticker's picture, by its id. */
  readonly stickerNames = new Map<string, string>();
  readonly ownedPacks = new Map<string, Set<string>>();
  readonly avatars: { id: string; picture: string }[] = [];
  readonly mails: Mail[] = [];
  /** The newest code of each address. */
  readonly codes = new Map<string, { code: string; kind: string; user_id: string }>();
  readonly gifTokens = new Set<string>();
  readonly usernames = new Map<string, string>();
  nextCode = 100001;
  nextAccount = 1;
  config: ClientConfig = {};
  version = '5.31.0.5.31.0.local';
  terms = { id: '', text: '' };

  private readonly secrets = new Map<string, Buffer>();
  private readonly secretKey = randomBytes(32);
  private readonly startedAt = Date.now();
  private lastPostAt = 0;

  constructor(
    /** The server's own address, as it was printed. */
    readonly address: string,
    private readonly clockStart = Date.now(),
  ) {}

  now(): number {
    return this.clockStart + Date.now() - this.startedAt;
  }

  /** The app orders posts by their time, so no two may share one. */
  nextPostTime(): number {
    this.lastPostAt = Math.max(this.now(), this.lastPostAt + 1);
    return this.lastPostAt;
  }

  /** Marks a change. The app drops copies that are not newer than the one it has. */
  touch(record: { update_at: number }): void {
    record.update_at = Math.max(this.now(), record.update_at + 1);
  }

  // --- Passwords of accounts and channels: only a keyed digest is kept ---

  private digest(id: string, password: string): Buffer {
    return createHmac('sha256', this.secretKey).update(`${id}\n${password}`).digest();
  }

  setPassword(id: string, password: string): void {
    if (password === '') this.secrets.delete(id);
    else this.secrets.set(id, this.digest(id, password));
  }

  hasPassword(id: string): boolean {
    return this.secrets.has(id);
  }

  checkPassword(id: string, password: string): boolean {
    const secret = this.secrets.get(id);
    return secret !== undefined && timingSafeEqual(secret, this.digest(id, password));
  }

  /** Whoever has this key may open the file without signing in. */
  publicKey(fileId: string): string {
    return this.digest(fileId, 'public').toString('hex');
  }

  // --- Users ---

  addUser(user: UserRecord): void {
    this.users.set(user.id, user);
    this.usernames.set(user.username, user.id);
  }

  rename(user: UserRecord, username: string): void {
    this.usernames.delete(user.username);
    user.username = username;
    this.usernames.set(username, user.id);
  }

  userNamed(username: string): UserRecord | undefined {
    return this.users.get(this.usernames.get(username.toLowerCase()) ?? '');
  }

  userWithEmail(email: string): UserRecord | undefined {
    const address = email.toLowerCase();
    if (address === '') return undefined;
    return [...this.users.values()].find((user) => user.email === address);
  }

  startSession(userId: string, deviceId: string, token = newId()): Session {
    const session = {
      id: newId(),
      token,
      user_id: userId,
      device_id: deviceId,
      expires_at: this.now() + SESSION_LENGTH,
    };
    this.sessions.set(token, session);
    return session;
  }

  liveSession(token: string): Session | undefined {
    const session = this.sessions.get(token);
    return session && session.expires_at > this.now() ? session : undefined;
  }

  statusOf(userId: string): StatusRecord {
    return this.statuses.get(userId) ?? { user_id: userId, status: 'offline', manual: false };
  }

  preferencesOf(userId: string): Map<string, PreferenceRecord> {
    return getOrAdd(this.preferences, userId, () => new Map());
  }

  preference(userId: string, category: string, name: string): string | undefined {
    return this.preferences.get(userId)?.get(`${category} ${name}`)?.value;
  }

  setPreference(preference: PreferenceRecord): void {
    this.preferencesOf(preference.user_id).set(`${preference.category} ${preference.name}`, preference);
  }

  // --- Teams and channels ---

  teamMembersOf(teamId: string): Map<string, TeamMember> {
    return getOrAdd(this.teamMembers, teamId, () => new Map());
  }

  membersOf(channelId: string): Map<string, ChannelMembership> {
    return getOrAdd(this.channelMembers, channelId, () => new Map());
  }

  membership(channelId: string, userId: string): ChannelMembership | undefined {
    return this.channelMembers.get(channelId)?.get(userId);
  }

  isMember(channelId: string, userId: string): boolean {
    return this.membership(channelId, userId) !== undefined;
  }

  memberIds(channelId: string): string[] {
    return [...(this.channelMembers.get(channelId)?.keys() ?? [])];
  }

  channelsOf(userId: string): ChannelRecord[] {
    return [...this.channels.values()].filter((channel) => this.isMember(channel.id, userId));
  }

  channelNamed(teamId: string, name: string): ChannelRecord | undefined {
    return [...this.channels.values()].find((channel) => channel.team_id === teamId && channel.name === name);
  }

  teamNamed(name: string): TeamRecord | undefined {
    return [...this.teams.values()].find((team) => team.name === name);
  }

  get commons(): TeamRecord {
    const team = this.teamNamed('commons');
    if (!team) throw new Error('The team "commons" is missing.');
    return team;
  }

  // --- Posts ---

  postsIn(channelId: string): StoredPost[] {
    return getOrAdd(this.channelPosts, channelId, () => []);
  }

  repliesTo(rootId: string): StoredPost[] {
    return this.replies.get(rootId) ?? [];
  }

  /** Posts arrive in the order of their times; seeded ones may come in any order and find their place. */
  storePost(post: StoredPost): void {
    this.posts.set(post.id, post);
    insertByTime(this.postsIn(post.channel_id), post);
    if (post.root_id !== '') {
      insertByTime(
        getOrAdd(this.replies, post.root_id, () => []),
        post,
      );
    }
  }
}

export const isAdmin = (user: UserRecord): boolean => user.roles.split(' ').includes(General.SYSTEM_ADMIN_ROLE);
export const isGuest = (user: UserRecord): boolean => user.roles.split(' ').includes(General.SYSTEM_GUEST_ROLE);

export function getOrAdd<K, V>(map: Map<K, V>, key: K, make: () => V): V {
  const known = map.get(key);
  if (known !== undefined) return known;
  const value = make();
  map.set(key, value);
  return value;
}

function insertByTime(list: StoredPost[], post: StoredPost): void {
  let at = list.length;
  while (at > 0 && (list[at - 1]?.create_at ?? 0) > post.create_at) at -= 1;
  list.splice(at, 0, post);
}
