import type {
  ActivityNotification,
  AvatarRecord,
  BotRecord,
  ChannelMembership,
  ChannelRecord,
  ChannelStats,
  ClientConfig,
  CommandRecord,
  CompanyTeam,
  CustomEmojiRecord,
  DataRetentionPolicy,
  Dict,
  FileInfo,
  Industry,
  InteractiveDialog,
  OAuthAppRecord,
  Occupation,
  OpenGraphRecord,
  PostRecord,
  PreferenceRecord,
  ReactionRecord,
  RoleRecord,
  SearchParams,
  SessionRecord,
  StickerRecord,
  TeamMembership,
  TeamRecord,
  TeamStats,
  UserRecord,
} from '@/client/records';
import type { RequestsState } from '@/store/reducers/requests/requests';

// Everything here is stored on the device, except `requests`, `device` and what `saveViews` and `saveEntities` leave out
// in `persistence/transforms.ts`. What must not last is left out there.

/** The whole state of the app. `_persist` is the persistence layer's own. */
export type StoreState = {
  entities: EntitiesState;
  errors: ErrorLogEntry[];
  requests: RequestsState;
  websocket: WebsocketState;
  app: AppState;
  device: DeviceState;
  views: ViewsState;
  _persist?: { rehydrated: boolean };
};

/** A record that may lack members. Lists and maps by id are always whole. */
type Part<T> = T extends readonly unknown[] ? T : string extends keyof T ? T : Partial<T>;
type Parts<T> = { [K in keyof T]?: Part<T[K]> };

/** A state that may lack slices and members of slices; the reducers fill in what is missing. */
export type PartialState = Partial<Omit<StoreState, 'entities' | 'requests' | 'app' | 'device' | 'views'>> & {
  entities?: Parts<EntitiesState>;
  requests?: Partial<RequestsState>;
  app?: Partial<AppState>;
  device?: Partial<DeviceState>;
  views?: Parts<ViewsState>;
};

// --- Entities: the server's records and the app's indexes of them ----------

export type EntitiesState = {
  general: GeneralState;
  users: UsersState;
  teams: TeamsState;
  channels: ChannelsState;
  posts: PostsState;
  files: FilesState;
  preferences: PreferencesState;
  typing: TypingState;
  integrations: IntegrationsState;
  emojis: EmojisState;
  gifs: GifsState;
  admin: AdminState;
  alerts: AlertsState;
  jobs: JobsState;
  search: SearchState;
  roles: RolesState;
  schemes: SchemesState;
  groups: GroupsState;
  bots: BotsState;
  stickers: StickersState;
  avatars: AvatarsState;
  notifications: NotificationsState;
  employmentInfo: EmploymentInfoState;
};

export type GeneralState = {
  /** True while the app is in the foreground. */
  appState: boolean;
  credentials: { url?: string };
  config: ClientConfig;
  dataRetentionPolicy: DataRetentionPolicy;
  deviceToken: string;
  serverVersion: string;
  timezones: string[];
};

/** Which users (or channels) belong to a team or channel, by its id. */
export type IdSets = Dict<Set<string>>;

/** A server record of which the app reads only the id. */
export type AuditRecord = { id: string } & Dict<unknown>;
/** Kept with an empty `token`, so that the secret itself never stands in the state. */
export type UserAccessToken = {
  id: string;
  user_id: string;
  is_active: boolean;
  token?: string;
  description?: string;
};

export type UsersState = {
  currentUserId: string;
  mySessions: SessionRecord[];
  myAudits: AuditRecord[];
  myUserAccessTokens: Dict<UserAccessToken>;
  profiles: Dict<UserRecord>;
  profilesInTeam: IdSets;
  profilesNotInTeam: IdSets;
  profilesWithoutTeam: Set<string>;
  profilesInChannel: IdSets;
  profilesNotInChannel: IdSets;
  statuses: Dict<string>;
  isManualStatus: Dict<boolean | undefined>;
  stats: Dict<unknown>;
};

/** The permission groups linked to a team or channel. */
export type LinkedGroups = { ids: string[]; totalCount: number };

export type TeamsState = {
  currentTeamId: string;
  currentCompanyTeamId: string;
  teams: Dict<TeamRecord>;
  bulletinTeams: Dict<TeamRecord>;
  /** As the server answered it: a list, or a map by id. */
  companyList: Dict<CompanyTeam> | CompanyTeam[];
  ratedCompanyTeams: string[];
  myMembers: Dict<TeamMembership>;
  membersInTeam: Dict<Dict<TeamMembership>>;
  stats: Dict<TeamStats>;
  groupsAssociatedToTeam: Dict<LinkedGroups>;
  totalCount: number;
};

export type ChannelsState = {
  currentChannelId: string;
  channels: Dict<ChannelRecord>;
  /** Direct and group channels stand under the empty team id. */
  channelsInTeam: IdSets;
  myMembers: Dict<ChannelMembership>;
  membersInChannel: Dict<Dict<ChannelMembership>>;
  stats: Dict<ChannelStats>;
  groupsAssociatedToChannel: Dict<LinkedGroups>;
  totalCount: number;
  manuallyUnread: Dict<true>;
  joinableChannels: { trending: ChannelRecord[]; mostActive: ChannelRecord[] };
  subscribedChannels: Dict<ChannelRecord>;
};

/** A run of a channel's posts without gaps. */
export type PostBlock = {
  /** Post ids, newest first. */
  order: string[];
  /** The run reaches the channel's newest post. */
  recent: boolean;
  /** The run reaches the channel's first post. */
  oldest?: boolean;
  /** A home feed from before the start, which its next first page replaces. */
  stored?: boolean;
};

export type PostsState = {
  posts: Dict<PostRecord>;
  /** Ids of posts that are being sent. */
  pendingPostIds: string[];
  postsInChannel: Dict<PostBlock[]>;
  /** Reply ids by root post, in order of arrival. */
  postsInThread: Dict<string[]>;
  selectedPostId: string;
  currentFocusedPostId: string;
  /** By post id, then by user id, "-" and emoji name. */
  reactions: Dict<Dict<ReactionRecord>>;
  openGraph: Dict<OpenGraphRecord>;
  messagesHistory: MessagesHistory;
  expandedURLs: Dict<string>;
  /** When somebody last wrote in each channel, by the server's clock. Made from the posts where it is missing. */
  lastPostTimes: Dict<number>;
  /**
   * By channel and home feed: what was written here since the list was last loaded, the newest first. Made from the
   * posts where it is missing.
   */
  writtenPostIds: Dict<string[]>;
};

/** Texts sent earlier, oldest first, and how far each composer has gone back in them. */
export type MessagesHistory = { messages: string[]; index: { post?: number; comment?: number } };

export type FilesState = {
  files: Dict<FileInfo>;
  fileIdsByPostId: Dict<string[]>;
  filePublicLink: { link: string };
};

/** A preference that never leaves this device. */
export type DevicePreference = { category: string; name: string; value: string | boolean };

/** Both maps are keyed by category, "--" and name. */
export type PreferencesState = {
  myPreferences: Dict<PreferenceRecord>;
  devicePreferences: Dict<DevicePreference>;
};

/** By channel id and thread root id joined, then by user id: the time of the last typing event. */
export type TypingState = Dict<Dict<number>>;

export type HookRecord = { id: string; channel_id: string } & Dict<unknown>;

export type IntegrationsState = {
  incomingHooks: Dict<HookRecord>;
  outgoingHooks: Dict<HookRecord>;
  commands: Dict<CommandRecord>;
  oauthApps: Dict<OAuthAppRecord | OAuthAppRecord[]>;
  /** The server's own commands, which have no id, by trigger word. */
  systemCommands: Dict<CommandRecord>;
  dialogTriggerId: string;
  dialog: InteractiveDialog | null;
};

export type EmojisState = {
  customEmoji: Dict<CustomEmojiRecord>;
  /** Names that the server does not know, so that they are not asked for again in this run. */
  nonExistentEmoji: Set<string>;
};

export type GifRecord = { gifId: string; width: number; height: number; max1mbGif?: string } & Dict<unknown>;

export type GifSearchResult = {
  isFetching?: boolean;
  didInvalidate?: boolean;
  items?: string[];
  moreRemaining?: boolean;
  count?: number;
  found?: number;
  start?: number;
  currentPage?: number;
  pages?: Dict<string[]>;
  cursor?: string;
  isEmpty?: boolean;
  /** Why nothing was found, in the service's own words. */
  errorMessage?: string;
};

export type GifsState = {
  app: Dict<unknown>;
  categories: {
    isFetching?: boolean;
    cursor?: string;
    hasMore?: boolean;
    tagsList?: { tagName: string; gifId: string }[];
    tagsDict?: Dict<boolean>;
  };
  search: {
    searchText?: string;
    searchBarText?: string;
    scrollPosition?: number;
    priorLocation?: unknown;
    resultsByTerm?: Dict<GifSearchResult>;
  };
  cache: { gifs?: Dict<GifRecord>; updating?: boolean };
};

export type ComplianceReport = { id: string } & Dict<unknown>;
export type PluginRecord = { id: string; active: boolean } & Dict<unknown>;
export type PluginInstance = { cluster_id: string; version: string; state: number };
export type PluginStatus = {
  id: string;
  name: string;
  description: string;
  version: string;
  is_prepackaged: boolean;
  active: boolean;
  state: number;
  instances: PluginInstance[];
};
export type LdapGroup = {
  primary_key: string;
  name?: string;
  corvane_group_id: string | null;
  has_syncables: boolean | null;
  failed?: boolean;
};
export type AnalyticsRow = { name: string; value: number };
/** Numbers, or a list of rows for the statistics by day. */
export type AnalyticsStats = Dict<number | AnalyticsRow[]>;

export type AdminState = {
  logs: unknown[];
  audits: Dict<AuditRecord>;
  config: Dict<unknown>;
  environmentConfig: Dict<unknown>;
  complianceReports: Dict<ComplianceReport>;
  clusterInfo: unknown[];
  samlCertStatus: Dict<unknown>;
  analytics: AnalyticsStats;
  teamAnalytics: Dict<AnalyticsStats>;
  userAccessTokensByUser: Dict<Dict<UserAccessToken>>;
  userAccessTokens: Dict<UserAccessToken>;
  plugins: Dict<PluginRecord>;
  pluginStatuses: Dict<PluginStatus>;
  ldapGroups: Dict<LdapGroup>;
  /** Null until the server has told a count. */
  ldapGroupsCount: number | null;
};

export type AlertsState = { alertStack: unknown[] };

export type JobRecord = { id: string; type: string } & Dict<unknown>;
export type JobsState = { jobs: Dict<JobRecord>; jobsByTypeList: Dict<JobRecord[]> };

export type RecentSearch = { terms: string; isOrSearch: boolean };

export type SearchState = {
  flagged: string[];
  pinned: Dict<string[]>;
  results: string[];
  matches: Dict<string[]>;
  recent: Dict<RecentSearch[]>;
  current: Dict<{ params: SearchParams; isEnd: boolean }>;
  isSearchingTerm: boolean;
  isSearchGettingMore: boolean;
};

export type RolesState = { roles: Dict<RoleRecord>; pending: Set<string> };

export type SchemeRecord = { id: string } & Dict<unknown>;
export type SchemesState = { schemes: Dict<SchemeRecord> };

export type GroupRecord = { id: string } & Dict<unknown>;
export type GroupTeam = { group_id: string; team_id: string } & Dict<unknown>;
export type GroupChannel = { group_id: string; channel_id: string } & Dict<unknown>;
export type GroupsState = {
  syncables: Dict<{ teams?: GroupTeam[]; channels?: GroupChannel[] }>;
  members: Dict<{ members: UserRecord[]; totalMemberCount: number }>;
  groups: Dict<GroupRecord>;
};

export type BotsState = { accounts: Dict<BotRecord> };
export type StickersState = { stickers: Dict<StickerRecord> };
export type AvatarsState = { avatars: AvatarRecord[] };

export type NotificationsState = {
  /** In the order of the list on screen. */
  notifications: Dict<ActivityNotification>;
  unreadCount: number;
  /** The time of the newest one when the user last looked at the list. */
  seenUntil: number;
};

export type EmploymentInfoState = { occupations: Occupation[]; industries: Industry[] };

// --- Errors and requests ----------------------------------------------------

/** An error as plain data, fit for storage. */
export type StoredError = { name?: string; message?: string; stack?: string } & Dict<unknown>;

export type ErrorLogEntry = {
  displayable: boolean;
  error: StoredError;
  /** When it was logged, as an HTTP date. */
  date: string;
};

export type RequestStatusRecord = {
  status: 'not_started' | 'started' | 'success' | 'failure' | 'cancelled';
  error: unknown;
};

// --- Connection, app and device ---------------------------------------------

export type WebsocketState = { connected: boolean; lastConnectAt: number; lastDisconnectAt: number };

export type AppState = {
  build: string;
  version: string;
  /** The version of the run before this one; absent at the first. */
  previousVersion?: string;
};

export type DeviceState = {
  connection: boolean;
  dimension: { deviceWidth: number; deviceHeight: number };
  isTablet: boolean;
  orientation: 'PORTRAIT' | 'LANDSCAPE';
  statusBarHeight: number;
};

// --- Views: the app's own screen state --------------------------------------

export type ViewsState = {
  announcement: string;
  channel: ChannelViewState;
  clientUpgrade: ClientUpgradeState;
  extension: { selectedTeamId: string };
  i18n: { locale: string };
  recentEmojis: string[];
  recentStickers: string[];
  root: { deepLinkURL: string; hydrationComplete: boolean };
  search: string;
  selectServer: { serverUrl: string };
  team: TeamViewState;
  thread: ThreadViewState;
  user: { profileImageUri: string };
  emoji: { emojiPickerCustomPage: number };
  post: PostViewState;
  sticker: { stickerPickerCustomPage: number; purchasingStickerPackId: string };
};

/** A file attached to a message that is still being written; once uploaded, the server's record. */
export type DraftFile = Partial<FileInfo> & {
  clientId: string;
  localPath: string;
  name: string;
  type?: string;
  height?: number;
  width?: number;
  extension?: string;
  loading?: boolean;
  failed?: boolean;
};

/** Where something is being written: a channel, or with a root id one of its threads. */
export type DraftPlace = { channelId: string; rootId?: string };

export type DraftEntry = {
  draft: string;
  cursorPosition: number;
  files: DraftFile[];
  /** What a bulletin has besides its text. */
  bulletin?: { title: string };
};

/** What is known of the loading of one list of posts. */
export type ListState = {
  refreshing?: boolean;
  /** The last load has failed for good. */
  failed?: boolean;
  /** Whether the server has older posts; absent before the first load. */
  hasMore?: boolean;
};

export type ChannelViewState = {
  displayName: string;
  drafts: Dict<DraftEntry>;
  loading: boolean;
  /** By channel or home feed. */
  lists: Dict<ListState>;
  loadingPosts: Dict<boolean>;
  lastGetPosts: Dict<number>;
  lastChannelViewTime: Dict<number>;
  keepChannelIdAsUnread: { id: string; hadMentions: boolean } | null;
  homeChannelId: string;
};

export type ClientUpgradeState = {
  lastUpdateCheck: number;
  currentVersion: string;
  /** The hot-update service's record of a package. */
  pendingPackage: Dict<unknown> | null;
};

export type TeamViewState = {
  lastTeamId: string;
  /** Channel ids by team, the most recently selected first. */
  lastChannelForTeam: Dict<string[]>;
};

export type ThreadViewState = { drafts: Dict<DraftEntry> };

export type MenuOption = { text: string; value: string };

export type PostViewState = {
  /** The message menu that a choice is being made for. It holds a function and is never stored. */
  selectedMenuAction: { dataSource?: string; onSelect?: (chosen: unknown) => void; options?: MenuOption[] };
  submittedMenuActions: Dict<Dict<MenuOption | undefined>>;
  /** The post being replied to, or null. */
  replyPostAction: string | null;
};
