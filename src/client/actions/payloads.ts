import type { AdminTypes, JobTypes } from '@/client/action-types/admin';
import type { ChannelTypes } from '@/client/action-types/channels';
import type { EmojiTypes, GifTypes, StickerTypes } from '@/client/action-types/emoji';
import type { AlertTypes, ErrorTypes, GeneralTypes } from '@/client/action-types/general';
import type { IntegrationTypes } from '@/client/action-types/integrations';
import type { FileTypes, NotificationTypes, PostTypes, SearchTypes } from '@/client/action-types/posts';
import type { PreferenceTypes } from '@/client/action-types/preferences';
import type { GroupTypes, SchemeTypes, TeamTypes } from '@/client/action-types/teams';
import type { AvatarTypes, BotTypes, EmploymentInfoTypes, RoleTypes, UserTypes } from '@/client/action-types/users';
import type { DeviceTypes } from '@/client/constants/device';
import type { General } from '@/client/constants/general';
import type { ViewTypes } from '@/client/constants/views';
import type { WebsocketEvents } from '@/client/constants/websocket-events';
import type {
  ActivityNotification,
  AvatarRecord,
  BotRecord,
  ChannelMembership,
  ChannelNotifyProps,
  ChannelRecord,
  ChannelStats,
  ClientConfig,
  CommandRecord,
  CustomEmojiRecord,
  DataRetentionPolicy,
  Dict,
  FileInfo,
  Industry,
  OAuthAppRecord,
  Occupation,
  OpenGraphRecord,
  OrderedPosts,
  PostRecord,
  PreferenceRecord,
  ReactionRecord,
  RoleRecord,
  SearchedPosts,
  SearchParams,
  SessionRecord,
  StatusRecord,
  StickerRecord,
  TeamMembership,
  TeamRecord,
  TeamStats,
  TeamUnread,
  UserRecord,
} from '@/client/records';
import type { LoginBundle } from '@/store/login-bundle';
import type { REHYDRATE } from '@/store/persistence/reducer';
import type { DRAFTS_TAKEN_OVER } from '@/store/persistence/written';
import type { PluginStatusRow } from '@/store/reducers/entities/plugins';
import type {
  AnalyticsRow,
  AuditRecord,
  ClientUpgradeState,
  ComplianceReport,
  DevicePreference,
  DeviceState,
  DraftEntry,
  DraftFile,
  DraftPlace,
  ErrorLogEntry,
  GifRecord,
  GifsState,
  GroupChannel,
  GroupRecord,
  GroupTeam,
  HookRecord,
  JobRecord,
  LdapGroup,
  MenuOption,
  PartialState,
  PluginRecord,
  PostViewState,
  SchemeRecord,
  StoreState,
  TeamsState,
  UserAccessToken,
  UsersState,
} from '@/store/state';

type Data<T> = { data: T };
/** The users of a channel or team, of whom only the ids are read. */
type PeopleOfPlace = { id: string; data?: readonly { id: string }[] };
type Amount = Data<{ teamId?: string; channelId: string; amount: number; onlyMentions?: boolean }>;
type Nothing = { data?: null };
type AcceptedTerms = Pick<UserRecord, 'terms_of_service_id' | 'terms_of_service_create_at'> & { user_id: string };

/** What each action carries that a reducer reads, by its type. Dispatching and reducing are both held to it. */
export interface Payloads {
  [DRAFTS_TAKEN_OVER]: { drafts: Dict<DraftEntry>; replies: Dict<DraftEntry> };
  [REHYDRATE]: { payload?: PartialState };
  [AdminTypes.DISABLED_PLUGIN]: Data<string>;
  [AdminTypes.DISABLE_PLUGIN_REQUEST]: Data<string>;
  [AdminTypes.ENABLED_PLUGIN]: Data<string>;
  [AdminTypes.ENABLE_PLUGIN_REQUEST]: Data<string>;
  [AdminTypes.LINKED_LDAP_GROUP]: Data<LdapGroup>;
  [AdminTypes.LINK_LDAP_GROUP_FAILURE]: Data<string>;
  [AdminTypes.RECEIVED_COMPLIANCE_REPORT]: Data<ComplianceReport>;
  [AdminTypes.RECEIVED_COMPLIANCE_REPORTS]: Data<ComplianceReport[]>;
  [AdminTypes.RECEIVED_CONFIG]: Data<Dict<unknown>>;
  [AdminTypes.RECEIVED_LDAP_GROUPS]: Data<{ groups: LdapGroup[]; count: number }>;
  [AdminTypes.RECEIVED_PLUGINS]: Data<{ active: PluginRecord[]; inactive: PluginRecord[] }>;
  [AdminTypes.RECEIVED_PLUGIN_STATUSES]: { data?: PluginStatusRow[] };
  [AdminTypes.RECEIVED_SYSTEM_ANALYTICS]: { data: AnalyticsRow[]; name: string };
  [AdminTypes.RECEIVED_TEAM_ANALYTICS]: { data: AnalyticsRow[]; name: string; teamId: string };
  [AdminTypes.RECEIVED_USER_ACCESS_TOKEN]: Data<UserAccessToken>;
  [AdminTypes.RECEIVED_USER_ACCESS_TOKENS]: Data<UserAccessToken[]>;
  [AdminTypes.RECEIVED_USER_ACCESS_TOKENS_FOR_USER]: { userId: string; data: UserAccessToken[] };
  [AdminTypes.REMOVED_PLUGIN]: Data<string>;
  [AdminTypes.UNLINKED_LDAP_GROUP]: Data<string>;
  [AdminTypes.UNLINK_LDAP_GROUP_FAILURE]: Data<string>;
  [AlertTypes.CLEAR_ALERT]: Nothing;
  [AlertTypes.PUSH_ALERT]: Data<unknown>;
  [AvatarTypes.CLEAR_AVATARS]: Nothing;
  [AvatarTypes.RECEIVED_AVATARS]: Data<AvatarRecord[]>;
  [BotTypes.RECEIVED_BOT_ACCOUNT]: Data<BotRecord>;
  [BotTypes.RECEIVED_BOT_ACCOUNTS]: Data<BotRecord[]>;
  [ChannelTypes.ADD_CHANNEL_MEMBER_SUCCESS]: { id: string };
  [ChannelTypes.CHANNEL_MEMBER_ADDED]: Data<{ channel_id: string; user_id: string }>;
  [ChannelTypes.CHANNEL_MEMBER_REMOVED]: Data<{ channel_id: string; user_id: string }>;
  [ChannelTypes.DECREMENT_UNREAD_MENTION_COUNT]: Amount;
  [ChannelTypes.DECREMENT_UNREAD_MSG_COUNT]: Amount;
  [ChannelTypes.DELETE_CHANNEL_SUCCESS]: Data<{ id: string; viewArchivedChannels?: boolean }>;
  [ChannelTypes.INCREMENT_TOTAL_MSG_COUNT]: Data<{ channelId: string; amount: number }>;
  [ChannelTypes.INCREMENT_UNREAD_MENTION_COUNT]: Amount;
  [ChannelTypes.INCREMENT_UNREAD_MSG_COUNT]: Amount;
  [ChannelTypes.LEAVE_CHANNEL]: Data<{
    id: string;
    user_id?: string;
    team_id: string;
    type: string;
    viewArchivedChannels?: boolean;
  }>;
  [ChannelTypes.POST_UNREAD_SUCCESS]: Data<{
    teamId: string;
    channelId: string;
    msgCount: number;
    mentionCount: number;
    lastViewedAt: number;
    /** How many messages and mentions more are unread than before. */
    deltaMsgs: number;
    deltaMentions?: number;
  }>;
  [ChannelTypes.RECEIVED_ALL_CHANNELS]: Data<ChannelRecord[]>;
  [ChannelTypes.RECEIVED_CHANNEL]: Data<ChannelRecord>;
  [ChannelTypes.RECEIVED_CHANNELS]: { teamId: string; sync?: boolean; data: ChannelRecord[] };
  [ChannelTypes.RECEIVED_CHANNEL_DELETED]: Data<{ id: string; deleteAt: number; viewArchivedChannels?: boolean }>;
  [ChannelTypes.RECEIVED_CHANNEL_MEMBER]: Data<ChannelMembership>;
  [ChannelTypes.RECEIVED_CHANNEL_MEMBERS]: { data: ChannelMembership[]; remove?: string[]; currentUserId?: string };
  [ChannelTypes.RECEIVED_CHANNEL_MEMBERS_MINUS_GROUP_MEMBERS]: Data<unknown>;
  [ChannelTypes.RECEIVED_CHANNEL_PROPS]: Data<{ channel_id: string; notifyProps: ChannelNotifyProps }>;
  [ChannelTypes.RECEIVED_CHANNEL_STATS]: Data<ChannelStats>;
  [ChannelTypes.RECEIVED_CHANNEL_UNARCHIVED]: Data<{ id: string }>;
  [ChannelTypes.RECEIVED_JOINABLE_CHANNELS_LIST]: Data<{ trending: ChannelRecord[]; most_active: ChannelRecord[] }>;
  [ChannelTypes.RECEIVED_LAST_VIEWED_AT]: Data<{ channel_id: string; last_viewed_at: number }>;
  [ChannelTypes.RECEIVED_MY_CHANNELS_WITH_MEMBERS]: Data<{
    teamId: string;
    sync?: boolean;
    channels: ChannelRecord[];
    channelMembers: ChannelMembership[];
  }>;
  [ChannelTypes.RECEIVED_MY_CHANNEL_MEMBER]: Data<ChannelMembership>;
  [ChannelTypes.RECEIVED_MY_CHANNEL_MEMBERS]: { data: ChannelMembership[]; remove?: string[]; currentUserId?: string };
  [ChannelTypes.RECEIVED_SUBSCRIBED_CHANNELS]: Data<ChannelRecord[]>;
  [ChannelTypes.RECEIVED_TOTAL_CHANNEL_COUNT]: Data<number>;
  [ChannelTypes.REMOVE_CHANNEL_MEMBER_SUCCESS]: { id: string };
  [ChannelTypes.REMOVE_MANUALLY_UNREAD]: Data<{ channelId: string }>;
  [ChannelTypes.REMOVE_MEMBER_FROM_CHANNEL]: Data<{ id: string; user_id?: string }>;
  /** A channel becomes the current one; `data` is empty when none does. `extra` is missing on some ways there. */
  [ChannelTypes.SELECT_CHANNEL]: {
    data: string;
    extra?: { channel?: ChannelRecord; member?: ChannelMembership; teamId?: string };
  };
  [ChannelTypes.SORT_CHANNEL]: { data?: string };
  [ChannelTypes.UPDATED_CHANNEL_MEMBER_SCHEME_ROLES]: Data<{
    channelId: string;
    userId: string;
    isSchemeUser: boolean;
    isSchemeAdmin: boolean;
  }>;
  [ChannelTypes.UPDATED_CHANNEL_SCHEME]: Data<{ channelId: string; schemeId: string }>;
  [ChannelTypes.UPDATE_CHANNEL_HEADER]: Data<{ channelId: string; header: string }>;
  [ChannelTypes.UPDATE_CHANNEL_PURPOSE]: Data<{ channelId: string; purpose: string }>;
  [DeviceTypes.CONNECTION_CHANGED]: Data<boolean>;
  [DeviceTypes.DEVICE_DIMENSIONS_CHANGED]: Data<DeviceState['dimension']>;
  [DeviceTypes.DEVICE_ORIENTATION_CHANGED]: Data<DeviceState['orientation']>;
  [DeviceTypes.DEVICE_TYPE_CHANGED]: Data<boolean>;
  [DeviceTypes.STATUSBAR_HEIGHT_CHANGED]: Data<number>;
  [EmojiTypes.CLEAR_CUSTOM_EMOJIS]: Nothing;
  [EmojiTypes.CUSTOM_EMOJI_DOES_NOT_EXIST]: Data<string>;
  [EmojiTypes.DELETED_CUSTOM_EMOJI]: Data<{ id: string }>;
  [EmojiTypes.RECEIVED_CUSTOM_EMOJI]: Data<CustomEmojiRecord>;
  [EmojiTypes.RECEIVED_CUSTOM_EMOJIS]: { data?: CustomEmojiRecord[] };
  [EmploymentInfoTypes.RECEIVED_INDUSTRIES]: Data<Industry[]>;
  [EmploymentInfoTypes.RECEIVED_OCCUPATIONS]: Data<Occupation[]>;
  [ErrorTypes.CLEAR_ERRORS]: Nothing;
  [ErrorTypes.DISMISS_ERROR]: { index: number };
  [ErrorTypes.LOG_ERROR]: Pick<ErrorLogEntry, 'displayable' | 'error'>;
  [ErrorTypes.RESTORE_ERRORS]: Data<ErrorLogEntry[]>;
  [FileTypes.RECEIVED_FILES_FOR_POST]: { postId: string; data: FileInfo[] };
  [FileTypes.RECEIVED_FILE_PUBLIC_LINK]: Data<{ link: string }>;
  [FileTypes.RECEIVED_UPLOAD_FILES]: DraftPlace & { data: FileInfo[] };
  [FileTypes.UPLOAD_FILES_FAILURE]: DraftPlace & { clientIds: readonly string[]; error?: unknown };
  [General.OFFLINE_STORE_PURGE]: { state: PartialState };
  [General.REHYDRATED]: Nothing;
  [General.STORE_REHYDRATION_COMPLETE]: Nothing;
  [GeneralTypes.CLIENT_CONFIG_RECEIVED]: Data<ClientConfig>;
  [GeneralTypes.CLIENT_CONFIG_RESET]: Nothing;
  [GeneralTypes.PING_RESET]: Data<object>;
  [GeneralTypes.RECEIVED_APP_CREDENTIALS]: Data<{ url: string }>;
  [GeneralTypes.RECEIVED_APP_DEVICE_TOKEN]: Data<string>;
  [GeneralTypes.RECEIVED_APP_STATE]: Data<boolean>;
  [GeneralTypes.RECEIVED_DATA_RETENTION_POLICY]: { data?: DataRetentionPolicy };
  [GeneralTypes.RECEIVED_SERVER_VERSION]: Data<string>;
  [GeneralTypes.REDIRECT_LOCATION_FAILURE]: Data<{ url: string }>;
  [GeneralTypes.REDIRECT_LOCATION_SUCCESS]: Data<{ url: string; location: string }>;
  [GeneralTypes.SET_SERVER_CONFIG]: Data<{ config: ClientConfig }>;
  [GeneralTypes.SUPPORTED_TIMEZONES_RECEIVED]: Data<string[]>;
  [GeneralTypes.WEBSOCKET_CLOSED]: { timestamp: number };
  [GeneralTypes.WEBSOCKET_FAILURE]: { timestamp: number };
  [GeneralTypes.WEBSOCKET_SUCCESS]: { timestamp: number };
  [GifTypes.CACHE_GIFS]: { gifs: readonly GifRecord[] };
  [GifTypes.CACHE_REQUEST]: { payload: Partial<GifsState['cache']> };
  [GifTypes.CATEGORIES_LIST_FAILURE]: Nothing;
  [GifTypes.CATEGORIES_LIST_RECEIVED]: { cursor: string; tags: { tag: string; gifItems: GifRecord[] }[] };
  [GifTypes.CLEAR_SEARCH_RESULTS]: Nothing;
  [GifTypes.INVALIDATE_SEARCH_TEXT]: { searchText: string };
  [GifTypes.RECEIVE_CATEGORY_SEARCH]: { searchText: string; gifItems: GifRecord[]; cursor: string };
  [GifTypes.RECEIVE_SEARCH]: {
    searchText: string;
    gifItems: GifRecord[];
    cursor: string;
    found: number;
    count: number;
    start: number;
    currentPage: number;
  };
  [GifTypes.RECEIVE_SEARCH_END]: { searchText: string };
  [GifTypes.REQUEST_CATEGORIES_LIST]: Nothing;
  [GifTypes.REQUEST_SEARCH]: { searchText: string };
  [GifTypes.SAVE_APP_PROPS]: { props: Dict<unknown> };
  [GifTypes.SAVE_SEARCH_BAR_TEXT]: { searchBarText: string };
  [GifTypes.SAVE_SEARCH_PRIOR_LOCATION]: { priorLocation: unknown };
  [GifTypes.SAVE_SEARCH_SCROLL_POSITION]: { scrollPosition: number };
  [GifTypes.SEARCH_FAILURE]: { searchText: string; err?: { errorMessage?: string } };
  [GifTypes.SELECT_SEARCH_TEXT]: { searchText: string };
  [GifTypes.UPDATE_SEARCH_TEXT]: { searchText: string };
  [GroupTypes.LINKED_GROUP_CHANNEL]: Data<GroupChannel>;
  [GroupTypes.LINKED_GROUP_TEAM]: Data<GroupTeam>;
  [GroupTypes.RECEIVED_GROUP]: Data<GroupRecord>;
  [GroupTypes.RECEIVED_GROUPS]: Data<GroupRecord[]>;
  [GroupTypes.RECEIVED_GROUPS_ASSOCIATED_TO_CHANNEL]: Data<{ groups: GroupRecord[] }>;
  [GroupTypes.RECEIVED_GROUPS_ASSOCIATED_TO_TEAM]: Data<{ groups: GroupRecord[] }>;
  [GroupTypes.RECEIVED_GROUP_CHANNELS]: { group_id: string; data: GroupChannel[] };
  [GroupTypes.RECEIVED_GROUP_MEMBERS]: {
    group_id: string;
    data: { members: UserRecord[]; total_member_count: number };
  };
  [GroupTypes.RECEIVED_GROUP_TEAMS]: { group_id: string; data: GroupTeam[] };
  [GroupTypes.UNLINKED_GROUP_CHANNEL]: Data<{ group_id: string; syncable_id: string }>;
  [GroupTypes.UNLINKED_GROUP_TEAM]: Data<{ group_id: string; syncable_id: string }>;
  [IntegrationTypes.DELETED_COMMAND]: Data<{ id: string }>;
  [IntegrationTypes.DELETED_INCOMING_HOOK]: Data<{ id: string }>;
  [IntegrationTypes.DELETED_OAUTH_APP]: Data<{ id: string }>;
  [IntegrationTypes.DELETED_OUTGOING_HOOK]: Data<{ id: string }>;
  [IntegrationTypes.RECEIVED_COMMAND]: Data<CommandRecord>;
  [IntegrationTypes.RECEIVED_COMMANDS]: Data<CommandRecord[]>;
  [IntegrationTypes.RECEIVED_COMMAND_TOKEN]: Data<{ id: string; token: string }>;
  [IntegrationTypes.RECEIVED_CUSTOM_TEAM_COMMANDS]: Data<CommandRecord[]>;
  [IntegrationTypes.RECEIVED_DIALOG]: Data<unknown>;
  [IntegrationTypes.RECEIVED_DIALOG_TRIGGER_ID]: Data<string>;
  [IntegrationTypes.RECEIVED_INCOMING_HOOK]: Data<HookRecord>;
  [IntegrationTypes.RECEIVED_INCOMING_HOOKS]: Data<HookRecord[]>;
  [IntegrationTypes.RECEIVED_OAUTH_APP]: Data<OAuthAppRecord | OAuthAppRecord[]>;
  [IntegrationTypes.RECEIVED_OAUTH_APPS]: Data<OAuthAppRecord[]>;
  [IntegrationTypes.RECEIVED_OUTGOING_HOOK]: Data<HookRecord>;
  [IntegrationTypes.RECEIVED_OUTGOING_HOOKS]: Data<HookRecord[]>;
  [JobTypes.RECEIVED_JOB]: Data<JobRecord>;
  [JobTypes.RECEIVED_JOBS]: Data<JobRecord[]>;
  [JobTypes.RECEIVED_JOBS_BY_TYPE]: Data<JobRecord[]>;
  [NotificationTypes.ADDED_NOTIFICATION]: { data?: ActivityNotification };
  [NotificationTypes.RECEIVED_NOTIFICATION]: { data?: ActivityNotification[] };
  [NotificationTypes.SEEN_NOTIFICATIONS]: Data<number>;
  [NotificationTypes.UPDATED_NOTIFICATION]: { data?: ActivityNotification };
  [PostTypes.ADD_MESSAGE_INTO_HISTORY]: Data<string>;
  [PostTypes.MOVE_HISTORY_INDEX_BACK]: Data<'post' | 'comment'>;
  [PostTypes.MOVE_HISTORY_INDEX_FORWARD]: Data<'post' | 'comment'>;
  [PostTypes.POST_DELETED]: Data<PostRecord>;
  [PostTypes.POST_REMOVED]: Data<PostRecord>;
  [PostTypes.REACTION_DELETED]: Data<Pick<ReactionRecord, 'user_id' | 'post_id' | 'emoji_name'>>;
  [PostTypes.RECEIVED_FOCUSED_POST]: { data: string; channelId?: string };
  [PostTypes.RECEIVED_NEW_POST]: Data<PostRecord>;
  [PostTypes.RECEIVED_OPEN_GRAPH_METADATA]: { url: string; data: OpenGraphRecord };
  [PostTypes.RECEIVED_POST]: Data<PostRecord>;
  [PostTypes.RECEIVED_POSTS]: Data<Pick<OrderedPosts, 'posts'>>;
  [PostTypes.RECEIVED_POSTS_AFTER]: { data: OrderedPosts; channelId: string; afterPostId: string; recent?: boolean };
  [PostTypes.RECEIVED_POSTS_BEFORE]: { data: OrderedPosts; channelId: string; beforePostId: string; oldest?: boolean };
  [PostTypes.RECEIVED_POSTS_IN_CHANNEL]: { data: OrderedPosts; channelId: string; recent?: boolean; oldest?: boolean };
  [PostTypes.RECEIVED_POSTS_IN_THREAD]: { data: Pick<OrderedPosts, 'posts'>; rootId: string };
  [PostTypes.RECEIVED_POSTS_PER_PAGE]: { data: OrderedPosts; channelId: string };
  [PostTypes.RECEIVED_POSTS_SINCE]: { data: OrderedPosts; channelId: string };
  [PostTypes.RECEIVED_POST_IN_DEFAULT_BULLETIN]: Data<PostRecord>;
  [PostTypes.RECEIVED_POST_SELECTED]: Data<string>;
  [PostTypes.RECEIVED_REACTION]: Data<ReactionRecord>;
  [PostTypes.RECEIVED_REACTIONS]: { data: ReactionRecord[]; postId: string };
  [PostTypes.RESET_HISTORY_INDEX]: Data<'post' | 'comment'>;
  [PreferenceTypes.CATEGORY_HIDE_USER_MILESTONE_FROM_HOME]: Data<DevicePreference[]>;
  [PreferenceTypes.CATEGORY_HIDE_WELCOME]: Data<DevicePreference[]>;
  [PreferenceTypes.CHANGE_NATIVE_THEME]: Data<DevicePreference[]>;
  [PreferenceTypes.DELETED_PREFERENCES]: { data?: PreferenceRecord[] };
  [PreferenceTypes.RECEIVED_ALL_PREFERENCES]: { data?: PreferenceRecord[] };
  [PreferenceTypes.RECEIVED_PREFERENCES]: { data?: PreferenceRecord[] };
  [RoleTypes.RECEIVED_ROLE]: { data?: RoleRecord };
  [RoleTypes.RECEIVED_ROLES]: { data?: RoleRecord[] };
  [RoleTypes.ROLE_DELETED]: { data?: RoleRecord };
  [RoleTypes.SET_PENDING_ROLES]: Data<Set<string>>;
  [SchemeTypes.CREATED_SCHEME]: Data<SchemeRecord>;
  [SchemeTypes.DELETED_SCHEME]: Data<{ schemeId: string }>;
  [SchemeTypes.PATCHED_SCHEME]: Data<SchemeRecord>;
  [SchemeTypes.RECEIVED_SCHEME]: Data<SchemeRecord>;
  [SchemeTypes.RECEIVED_SCHEMES]: Data<SchemeRecord[]>;
  [SchemeTypes.RECEIVED_SCHEME_CHANNELS]: Data<ChannelRecord[]>;
  [SchemeTypes.RECEIVED_SCHEME_TEAMS]: Data<TeamRecord[]>;
  [SearchTypes.RECEIVED_SEARCH_FLAGGED_POSTS]: Data<OrderedPosts>;
  [SearchTypes.RECEIVED_SEARCH_PINNED_POSTS]: Data<{ channelId: string; pinned: OrderedPosts }>;
  [SearchTypes.RECEIVED_SEARCH_POSTS]: { data: SearchedPosts; isGettingMore?: boolean };
  [SearchTypes.RECEIVED_SEARCH_TERM]: Data<{ teamId: string; params: SearchParams; isEnd: boolean }>;
  [SearchTypes.REMOVE_SEARCH_PINNED_POSTS]: Data<{ channelId: string }>;
  [SearchTypes.REMOVE_SEARCH_POSTS]: Nothing;
  [SearchTypes.REMOVE_SEARCH_TERM]: Data<{ teamId: string; terms: string }>;
  [SearchTypes.SEARCH_POSTS_FAILURE]: Nothing;
  [SearchTypes.SEARCH_POSTS_REQUEST]: { isGettingMore?: boolean; data?: { teamId: string; params: SearchParams } };
  [SearchTypes.SEARCH_POSTS_SUCCESS]: Nothing;
  [StickerTypes.CLEAR_STICKERS]: Nothing;
  [StickerTypes.RECEIVED_STICKER]: Data<StickerRecord>;
  [StickerTypes.RECEIVED_STICKERS]: Data<StickerRecord[]>;
  [TeamTypes.CREATED_TEAM]: Data<TeamRecord>;
  [TeamTypes.LEAVE_TEAM]: Data<{ id: string }>;
  [TeamTypes.PATCHED_TEAM]: Data<TeamRecord>;
  [TeamTypes.RECEIVED_BULLETIN_TEAMS_LIST]: Data<TeamRecord[]>;
  [TeamTypes.RECEIVED_COMPANY_LIST]: Data<TeamsState['companyList']>;
  [TeamTypes.RECEIVED_MEMBERS_IN_TEAM]: Data<TeamMembership[]>;
  [TeamTypes.RECEIVED_MEMBER_IN_TEAM]: Data<TeamMembership>;
  [TeamTypes.RECEIVED_MY_TEAM_MEMBER]: Data<TeamMembership>;
  [TeamTypes.RECEIVED_MY_TEAM_MEMBERS]: Data<TeamMembership[]>;
  [TeamTypes.RECEIVED_MY_TEAM_UNREADS]: Data<TeamUnread[]>;
  [TeamTypes.RECEIVED_RATED_COMPANY_TEAMS]: Data<string[]>;
  [TeamTypes.RECEIVED_TEAM]: Data<TeamRecord>;
  [TeamTypes.RECEIVED_TEAMS]: Data<Dict<TeamRecord>>;
  [TeamTypes.RECEIVED_TEAMS_LIST]: Data<TeamRecord[]>;
  [TeamTypes.RECEIVED_TEAM_DELETED]: Data<{ id: string }>;
  [TeamTypes.RECEIVED_TEAM_MEMBERS]: Data<TeamMembership[]>;
  [TeamTypes.RECEIVED_TEAM_MEMBERS_MINUS_GROUP_MEMBERS]: Data<unknown>;
  [TeamTypes.RECEIVED_TEAM_STATS]: Data<TeamStats>;
  [TeamTypes.RECEIVED_TOTAL_TEAM_COUNT]: Data<number>;
  [TeamTypes.REGENERATED_TEAM_INVITE_ID]: Data<unknown>;
  [TeamTypes.REMOVE_MEMBER_FROM_TEAM]: Data<{ team_id: string; user_id: string }>;
  [TeamTypes.SELECT_COMPANY_TEAM]: Data<string>;
  [TeamTypes.SELECT_TEAM]: Data<string>;
  [TeamTypes.UPDATED_TEAM]: Data<TeamRecord>;
  [TeamTypes.UPDATED_TEAM_MEMBER_SCHEME_ROLES]: Data<{
    teamId: string;
    userId: string;
    isSchemeUser: boolean;
    isSchemeAdmin: boolean;
  }>;
  [TeamTypes.UPDATED_TEAM_SCHEME]: Data<{ teamId: string; schemeId: string }>;
  [UserTypes.CLEAR_MY_USER_ACCESS_TOKENS]: Nothing;
  [UserTypes.DISABLED_USER_ACCESS_TOKEN]: Data<string>;
  [UserTypes.ENABLED_USER_ACCESS_TOKEN]: Data<string>;
  [UserTypes.LOGIN]: Data<LoginBundle>;
  [UserTypes.LOGOUT_SUCCESS]: { data?: object | null };
  [UserTypes.PROFILE_NO_LONGER_VISIBLE]: Data<{ user_id: string }>;
  [UserTypes.RECEIVED_AUDITS]: Data<AuditRecord[]>;
  [UserTypes.RECEIVED_BATCHED_PROFILES_IN_CHANNEL]: {
    data?: { data: { channelId: string; users: UserRecord[]; statuses?: StatusRecord[] } }[];
  };
  [UserTypes.RECEIVED_ME]: { data?: UserRecord; payload?: UserRecord };
  [UserTypes.RECEIVED_MY_USER_ACCESS_TOKEN]: Data<UserAccessToken>;
  [UserTypes.RECEIVED_MY_USER_ACCESS_TOKENS]: Data<UserAccessToken[]>;
  [UserTypes.RECEIVED_PROFILE]: { data?: UserRecord; payload?: UserRecord };
  [UserTypes.RECEIVED_PROFILES]: Data<UsersState['profiles']>;
  [UserTypes.RECEIVED_PROFILES_IN_CHANNEL]: { id: string; data: Dict<unknown> };
  [UserTypes.RECEIVED_PROFILES_IN_TEAM]: { id: string; data: Dict<unknown> };
  [UserTypes.RECEIVED_PROFILES_LIST]: Data<readonly UserRecord[]>;
  [UserTypes.RECEIVED_PROFILES_LIST_IN_CHANNEL]: PeopleOfPlace;
  [UserTypes.RECEIVED_PROFILES_LIST_IN_CHANNEL_AUTOCOMPLETE]: PeopleOfPlace;
  [UserTypes.RECEIVED_PROFILES_LIST_IN_TEAM]: PeopleOfPlace;
  [UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_CHANNEL]: PeopleOfPlace;
  [UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_CHANNEL_AND_REPLACE]: PeopleOfPlace;
  [UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_TEAM]: PeopleOfPlace;
  [UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_TEAM_AND_REPLACE]: PeopleOfPlace;
  [UserTypes.RECEIVED_PROFILES_LIST_WITHOUT_TEAM]: Data<UserRecord[]>;
  [UserTypes.RECEIVED_PROFILES_NOT_IN_CHANNEL]: { id: string; data: Dict<unknown> };
  [UserTypes.RECEIVED_PROFILE_IN_CHANNEL]: Data<{ id: string; user_id: string }>;
  [UserTypes.RECEIVED_PROFILE_IN_TEAM]: Data<{ id: string; user_id: string }>;
  [UserTypes.RECEIVED_PROFILE_NOT_IN_CHANNEL]: Data<{ id: string; user_id: string }>;
  [UserTypes.RECEIVED_PROFILE_NOT_IN_TEAM]: Data<{ id: string; user_id: string }>;
  [UserTypes.RECEIVED_PROFILE_WITHOUT_TEAM]: Data<Dict<string>>;
  [UserTypes.RECEIVED_REVOKED_SESSION]: { sessionId: string };
  [UserTypes.RECEIVED_SESSIONS]: Data<SessionRecord[]>;
  [UserTypes.RECEIVED_STATUS]: Data<StatusRecord>;
  [UserTypes.RECEIVED_STATUSES]: Data<{ user_id: string; status: string; manual?: boolean }[]>;
  [UserTypes.RECEIVED_TERMS_OF_SERVICE_STATUS]: { data?: AcceptedTerms; payload?: AcceptedTerms };
  [UserTypes.RECEIVED_USER_STATS]: Data<Dict<unknown>>;
  [UserTypes.REVOKED_USER_ACCESS_TOKEN]: Data<string>;
  [UserTypes.REVOKE_ALL_USER_SESSIONS_SUCCESS]: Data<{ isCurrentUser: boolean }>;
  [UserTypes.REVOKE_SESSIONS_FOR_ALL_USERS_SUCCESS]: Nothing;
  [ViewTypes.ADD_RECENT_EMOJI]: { emoji: string };
  [ViewTypes.ADD_RECENT_STICKER]: { sticker: string };
  [ViewTypes.ANNOUNCEMENT_BANNER]: Data<string>;
  [ViewTypes.CLEAR_FAILED_FILES_FOR_POST_DRAFT]: DraftPlace;
  [ViewTypes.CLEAR_FILES_FOR_POST_DRAFT]: DraftPlace;
  [ViewTypes.COMMENT_DRAFT_CHANGED]: { rootId?: string } & Pick<DraftEntry, 'draft' | 'bulletin'>;
  [ViewTypes.COMMENT_DRAFT_SELECTION_CHANGED]: { rootId?: string; cursorPosition: number };
  [ViewTypes.DATA_CLEANUP]: { payload: StoreState };
  [ViewTypes.EXTENSION_SELECTED_TEAM_ID]: Data<string>;
  [ViewTypes.INCREMENT_EMOJI_PICKER_PAGE]: Nothing;
  [ViewTypes.INCREMENT_STICKER_PICKER_PAGE]: Nothing;
  [ViewTypes.LOADING_POSTS]: { channelId: string; data: boolean };
  [ViewTypes.POST_DRAFT_CHANGED]: { channelId: string; draft: string };
  [ViewTypes.PURCHASE_STICKER_PACK]: { packId: string };
  [ViewTypes.RECEIVED_POSTS_FOR_CHANNEL_AT_TIME]: { channelId: string; time: number };
  [ViewTypes.REMOVE_FILE_FROM_POST_DRAFT]: DraftPlace & { clientId: string };
  [ViewTypes.REMOVE_LAST_CHANNEL_FOR_TEAM]: Data<{ teamId: string; channelId?: string }>;
  [ViewTypes.REMOVE_LAST_FILE_FROM_POST_DRAFT]: DraftPlace;
  [ViewTypes.REPLY_POST_CHANGED]: Data<string | null | undefined>;
  [ViewTypes.RESET_PENDING_VERSION]: Nothing;
  [ViewTypes.RETRY_UPLOAD_FILE_FOR_POST]: DraftPlace & { clientId: string };
  [ViewTypes.SEARCH_DRAFT_CHANGED]: { text: string };
  [ViewTypes.SELECTED_ACTION_MENU]: Data<PostViewState['selectedMenuAction']>;
  [ViewTypes.SERVER_URL_CHANGED]: { serverUrl: string };
  [ViewTypes.SET_CHANNEL_DISPLAY_NAME]: { displayName?: string };
  [ViewTypes.SET_CHANNEL_LOADER]: { loading: boolean };
  [ViewTypes.SET_CHANNEL_REFRESHING]: { channelId: string; loading: boolean };
  [ViewTypes.SET_CHANNEL_RETRY_FAILED]: { channelId: string; failed: boolean };
  [ViewTypes.SET_COMMENT_DRAFT]: { rootId?: string; draft: string; files: DraftFile[] };
  [ViewTypes.SET_CURRENT_VERSION]: { currentVersion: string };
  [ViewTypes.SET_DEEP_LINK_URL]: { url: string };
  [ViewTypes.SET_LAST_UPGRADE_CHECK]: Nothing;
  [ViewTypes.SET_LOAD_MORE_POSTS_VISIBLE]: { channelId: string; data: boolean };
  [ViewTypes.SET_PENDING_VERSION]: { pendingPackage: ClientUpgradeState['pendingPackage'] };
  [ViewTypes.SET_POST_DRAFT]: { channelId: string; draft: string; files: DraftFile[] };
  [ViewTypes.SET_PROFILE_IMAGE_URI]: { imageUri: string };
  [ViewTypes.SET_TEMP_UPLOAD_FILES_FOR_POST_DRAFT]: DraftPlace & { clientIds: DraftFile[] };
  [ViewTypes.SUBMIT_ATTACHMENT_MENU_ACTION]: { postId: string; data: Dict<MenuOption | undefined> };
  [WebsocketEvents.STOP_TYPING]: Data<{ id: string; userId: string; now: number }>;
  [WebsocketEvents.TYPING]: Data<{ id: string; userId: string; now: number }>;
}
