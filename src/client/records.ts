/**
 * The records that travel between the chat server and the app. The app's store and the local server
 * both build on these types, so a field that changes here changes for both.
 * Times are milliseconds since 1970; ids are text unless a field says otherwise.
 */

export type Dict<T> = Record<string, T>;

// --- Users ---------------------------------------------------------------

export type UserTimezone = { useAutomaticTimezone: string; automaticTimezone: string; manualTimezone: string };

export type NotifyProps = Dict<string>;

export type UserRecord = {
  id: string;
  username: string;
  email: string;
  /** Work address; equal to `email` when the account was registered with it. */
  company_email: string;
  nickname: string;
  first_name: string;
  last_name: string;
  position: string;
  /** Role names separated by single spaces; "system_guest" marks a guest. */
  roles: string;
  locale: string;
  timezone: UserTimezone;
  notify_props: NotifyProps;
  props: Dict<string>;
  create_at: number;
  update_at: number;
  delete_at: number;
  last_picture_update: number;
  picture_path: string;
  mfa_active: boolean;
  is_bot: boolean;
  is_verified: boolean;
  is_unknown_domain: boolean;
  industry_id?: number;
  occupation_id?: number;
  position_id?: number;
  terms_of_service_id: string;
  terms_of_service_create_at: number;
};

export type UserStatus = 'online' | 'away' | 'dnd' | 'offline' | 'ooo';
export type StatusRecord = { user_id: string; status: UserStatus; manual?: boolean };
export type SessionRecord = { id: string; device_id: string; expires_at: number };
export type PreferenceRecord = { user_id: string; category: string; name: string; value: string };
export type RoleRecord = { id: string; name: string; permissions: string[] };
export type BotRecord = { user_id: string; username: string };

/** The answer to a request that only changes something. */
export type StatusOk = { status: string };
export type TermsOfService = { id: string; text: string };
export type UserAutocomplete = { users: UserRecord[]; out_of_channel?: UserRecord[] };

// --- Teams and companies -------------------------------------------------

export type TeamRecord = {
  id: string;
  name: string;
  display_name: string;
  description: string;
  /** "O" the global team, "C" a company. */
  type: string;
  allow_open_invite: boolean;
  create_at: number;
  update_at: number;
  delete_at: number;
  last_team_icon_update: number;
  scheme_id: string;
  category: string;
  props: Dict<string>;
};

export type CompanyTeam = TeamRecord;

export type TeamMembership = {
  team_id: string;
  user_id: string;
  roles: string;
  delete_at: number;
  /** Unread messages and mentions in the team, for the current user's own memberships. */
  msg_count: number;
  mention_count: number;
  scheme_user: boolean;
  scheme_admin: boolean;
};

export type TeamUnread = { team_id: string; msg_count: number; mention_count: number };
export type TeamStats = { team_id: string; member_count: number };
export type TeamInviteInfo = Pick<TeamRecord, 'id' | 'name' | 'display_name' | 'description'>;

export type Votes = {
  career_vote: number;
  work_vote: number;
  benefit_vote: number;
  culture_vote: number;
  management_vote: number;
};

export type CompanyReview = Votes & {
  id: string;
  title: string;
  description: string;
  /** 0 not verified with the company, 1 former employee, 2 current employee. */
  employee_type: number;
  former_employee?: boolean;
  division?: string;
  /** How many users marked the review helpful, and whether the current user did. */
  vote_count: number;
  voted: boolean;
  create_at: number;
};

/** The means of all votes on a company. */
export type CompanyRatingStatistics = Votes & { team_id: string; rated_count: number };

/** What a user sends to rate a company; the last four only for a company the user has left. */
export type CompanyRating = Votes & {
  title: string;
  description: string;
  resignation_date?: number;
  duration?: string;
  division?: string;
  resignation_reason?: string;
};

// --- Channels ------------------------------------------------------------

export type ChannelRecord = {
  id: string;
  /** Empty for direct and group channels. */
  team_id: string;
  /** "O" open, "P" private, "D" direct, "G" group, "B" bulletin board. */
  type: string;
  name: string;
  display_name: string;
  header: string;
  purpose: string;
  description: string;
  tags: string;
  creator_id: string;
  create_at: number;
  update_at: number;
  delete_at: number;
  last_post_at: number;
  total_msg_count: number;
  image: string;
  password_protected: boolean;
  scheme_id: string;
  /** Linked groups decide who is in it. */
  group_constrained?: boolean;
};

export type BulletinChannel = ChannelRecord;
export type TopicChannel = ChannelRecord;

export type ChannelNotifyProps = Dict<string>;

export type ChannelMembership = {
  channel_id: string;
  user_id: string;
  roles: string;
  /** Messages that the user has seen. */
  msg_count: number;
  mention_count: number;
  last_viewed_at: number;
  last_update_at: number;
  notify_props: ChannelNotifyProps;
  scheme_user: boolean;
  scheme_admin: boolean;
};

export type ChannelStats = {
  channel_id: string;
  member_count: number;
  pinnedpost_count: number;
  guest_count: number;
  last_post_seen_count: number;
};

export type JoinableChannels = { trending: ChannelRecord[]; most_active: ChannelRecord[] };

/** What a user has read of a channel after marking a post as unread. */
export type ChannelUnread = {
  team_id: string;
  channel_id: string;
  msg_count: number;
  mention_count: number;
  last_viewed_at: number;
};

// --- Posts and files -----------------------------------------------------

export type ReactionRecord = { user_id: string; post_id: string; emoji_name: string; create_at: number };
export type CustomEmojiRecord = { id: string; name: string; creator_id?: string; create_at?: number };

export type FileInfo = {
  id: string;
  user_id: string;
  post_id: string;
  name: string;
  extension: string;
  size: number;
  mime_type: string;
  width: number;
  height: number;
  has_preview_image: boolean;
  create_at: number;
  /** Only on records of an upload made on this device: the draft file that was uploaded. */
  clientId?: string;
};

export type ImageDimensions = { width: number; height: number; format?: string; frame_count?: number };
export type PostEmbed = { type: string; url?: string; data?: unknown };

export type PostMetadata = {
  embeds?: PostEmbed[];
  images?: Dict<ImageDimensions>;
  files?: FileInfo[];
  reactions?: ReactionRecord[];
  emojis?: CustomEmojiRecord[];
  stickers?: StickerRecord[];
};

export type PostRecord = {
  id: string;
  pending_post_id: string;
  channel_id: string;
  user_id: string;
  root_id: string;
  parent_id: string;
  /** "" for a plain message, "system_…" or "custom_…" otherwise. */
  type: string;
  title: string;
  message: string;
  props: Dict<unknown>;
  create_at: number;
  update_at: number;
  edit_at: number;
  delete_at: number;
  is_pinned: boolean;
  reply_count: number;
  has_reactions: boolean;
  file_ids?: string[];
  metadata?: PostMetadata;
  /** Only on copies that the app marks itself. */
  failed?: boolean;
  state?: string;
};

export type BulletinPost = PostRecord;

/** One page of posts as the server sends it; `order` is newest first. */
export type OrderedPosts = {
  order: string[];
  posts: Dict<PostRecord>;
  next_post_id: string;
  prev_post_id: string;
};

export type SearchedPosts = OrderedPosts & { matches: Dict<string[]> | null };
export type SearchParams = {
  terms: string;
  is_or_search: boolean;
  include_deleted_channels?: boolean;
  time_zone_offset?: number;
  page?: number;
  per_page?: number;
};

/** `trigger_id` opens an interactive dialog. */
export type PostActionAnswer = { status?: string; trigger_id?: string };

/** Two lists of equal length: the first file belongs to the first client id. */
export type UploadedFiles = { file_infos: FileInfo[]; client_ids: string[] };

export type OpenGraphImage = { url: string; secure_url?: string; width?: number; height?: number; type?: string };
export type OpenGraphRecord = {
  url?: string;
  type?: string;
  title?: string;
  site_name?: string;
  description?: string;
  images?: OpenGraphImage[];
};

// --- Stickers, avatars, activity and surveys -----------------------------

export type StickerRecord = {
  id: string;
  pack_id: string;
  pack_name: string;
  pack_description: string;
  pack_price: number;
  /** Set when the pack belongs to the current user. */
  user_id?: string;
};

export type AvatarRecord = { id: string };

export type ActivityNotification = {
  id: string;
  user_id: string;
  /** 0 comment, 1 reply to a comment, 2 vote on a post, 3 vote on a comment. */
  type: number;
  post_id: string;
  root_post_id: string;
  channel_id: string;
  team_id: string;
  title: string;
  message: string;
  props: Dict<unknown>;
  is_read: boolean;
  create_at: number;
  update_at: number;
};

export type SurveyQuestion = {
  /** "checkbox" takes several answers, "radiogroup" one. */
  type: string;
  name: string;
  title: string;
  choices: string[];
  colCount?: number;
  isRequired?: boolean;
};

/** Only the first page of `data` is used. The type "poll" shows how all users have answered. */
export type Survey = { id: string; type: string; data: { elements: SurveyQuestion[] }[] };
export type SurveyAnswers = Dict<string | string[]>;
export type PollResult = { result: Dict<number> };

export type Industry = { id: number; display_name: string; image_path: string };
export type Occupation = { id: number; display_name: string; industry_id: number };

// --- Integrations --------------------------------------------------------

export type OAuthAppRecord = { id: string; name: string; description: string; callback_urls: string[] };

export type CommandRecord = {
  id?: string;
  team_id?: string;
  trigger: string;
  display_name: string;
  auto_complete: boolean;
  auto_complete_hint: string;
  auto_complete_desc: string;
  token?: string;
};

export type CommandArgs = { channel_id?: string; team_id?: string; root_id?: string; parent_id?: string };
export type CommandAnswer = { trigger_id?: string; response_type?: string; text?: string; goto_location?: string };

export type DialogOption = { text: string; value: string };
export type DialogElement = {
  display_name: string;
  name: string;
  type: string;
  subtype?: string;
  default?: string;
  placeholder?: string;
  help_text?: string;
  optional?: boolean;
  min_length?: number;
  max_length?: number;
  data_source?: string;
  options?: DialogOption[];
};
export type InteractiveDialog = {
  trigger_id: string;
  url: string;
  dialog: {
    callback_id: string;
    elements: DialogElement[] | null;
    title: string;
    introduction_text: string;
    icon_url: string;
    submit_label: string;
    notify_on_cancel: boolean;
    state: string;
  };
};

export type DialogSubmission = {
  url: string;
  callback_id: string;
  state: string;
  submission?: Dict<unknown>;
  cancelled?: boolean;
  channel_id?: string;
  team_id?: string;
};
/** What the server did not accept: a message for single elements, or one for all. */
export type DialogAnswer = { errors?: Dict<string> | null; error?: string };

// --- Server ---------------------------------------------------------------

/** The server's client configuration: every value is text ("true", "false", numbers in decimal). */
export type ClientConfig = Dict<string>;

export type DataRetentionPolicy = { message_deletion_enabled?: boolean; message_retention_cutoff?: number };

/** One frame of the websocket. */
export type ServerEvent = {
  event: string;
  data: Dict<unknown>;
  broadcast: { channel_id: string; team_id: string; user_id: string };
  seq?: number;
};
