/*
 * Holds the fixed lists a world is seeded with: industries and their occupations, the permissions
 * behind each role, and the client configuration. Industries and occupations are tied together by
 * their numbers alone. Role names are turned into records by rolesNamed, while seedConfig builds a
 * new configuration around the address it is given, from three lists of names and a set of single
 * values.
 */
import { Permissions } from '@/client/constants/permissions';
import type { ClientConfig, Industry, Occupation, RoleRecord } from '@/client/records';
import { sid } from '../ids';

const industry = (id: number, display_name: string, picture: string): Industry => ({
  id,
  display_name,
  image_path: `industry/v1/${picture}.png`,
});

export const industries: Industry[] = [
  industry(100, 'Technology', 'it'),
  industry(101, 'Finance', 'finance'),
  industry(102, 'Health', 'medicine'),
  industry(103, 'Education', 'education'),
  industry(104, 'Logistics', 'trade_distribution'),
  industry(105, 'Design', 'design'),
  industry(106, 'Public Service', 'management'),
  // Left over from an older list, which the app no longer offers.
  industry(12, 'Agriculture', 'manufacturing'),
];

/**
 * The industry is the id without its last digit: 1052 / 10 rounded down is 105, Design. A new
 * occupation therefore needs an id that starts with the number of an existing industry, and one
 * industry has room for ten.
 */
const occupation = (id: number, display_name: string): Occupation => ({
  id,
  display_name,
  industry_id: Math.floor(id / 10),
});

export const occupations: Occupation[] = [
  occupation(1001, 'Software Engineer'),
  occupation(1002, 'Data Analyst'),
  occupation(1003, 'System Administrator'),
  occupation(1011, 'Accountant'),
  occupation(1012, 'Bank Clerk'),
  occupation(1021, 'Nurse'),
  occupation(1022, 'Doctor'),
  occupation(1031, 'Teacher'),
  occupation(1032, 'Librarian'),
  occupation(1041, 'Driver'),
  occupation(1042, 'Planner'),
  occupation(1051, 'Graphic Designer'),
  occupation(1052, 'Architect'),
];

// --- Roles ---

const teamUser = [
  'view_team',
  'list_team_channels',
  'join_public_channels',
  'read_public_channel',
  'create_public_channel',
  'create_private_channel',
  'invite_user',
];
const channelUser = [
  'read_channel',
  'create_post',
  'edit_post',
  'delete_post',
  'add_reaction',
  'remove_reaction',
  'upload_file',
  'get_public_link',
  'use_slash_commands',
  'manage_public_channel_members',
  'manage_public_channel_properties',
  'delete_public_channel',
  'manage_private_channel_members',
  'manage_private_channel_properties',
  'delete_private_channel',
];
/**
 * Added to the member permissions for the admins of teams and of channels alike, so an entry here
 * reaches both.
 */
const admin = ['edit_others_posts', 'delete_others_posts', 'manage_team_roles', 'manage_channel_roles'];
/**
 * Guests and basic members of a channel share this one array; a change to it applies to both
 * roles.
 */
const channelBasic = ['read_channel', 'create_post', 'add_reaction', 'remove_reaction', 'upload_file'];

const roles: Record<string, string[]> = {
  system_admin: Object.values(Permissions),
  system_user: [
    'create_direct_channel',
    'create_group_channel',
    'list_public_teams',
    'join_public_teams',
    'view_members',
  ],
  team_user: teamUser,
  channel_user: channelUser,
  team_admin: [...teamUser, ...admin],
  channel_admin: [...channelUser, ...admin],
  system_guest: [],
  team_guest: ['view_team'],
  team_basic: ['view_team', 'join_public_channels'],
  channel_guest: channelBasic,
  channel_basic: channelBasic,
};

/**
 * Unknown names are left out, so the result can be shorter than the request, and a name given
 * twice comes back twice. A role with an empty list, such as system_guest, still yields a record,
 * because an empty array is truthy.
 */
export const rolesNamed = (names: string[]): RoleRecord[] =>
  names.flatMap((name) => {
    // The check for an own key keeps names such as 'constructor', which plain objects inherit,
    // from being taken for roles.
    const permissions = Object.hasOwn(roles, name) ? roles[name] : undefined;
    // Ids are padded to 26 characters: team_user gives 'roleteamuser', 12 characters, followed by
    // 14 times x.
    return permissions ? [{ id: `role${name.replace('_', '')}`.padEnd(26, 'x'), name, permissions }] : [];
  });

// --- The client configuration ---

const ON = `EnableSignInWithEmail EnableSignInWithUsername EnableSignUpWithGoogle EnableSignUpWithFacebook
  EnableSignUpWithApple EnableCustomEmoji EnableGifPicker EnableUserTypingMessages EnableConfirmNotificationsToChannel
  EnableFileAttachments EnableMobileFileUpload EnableMobileFileDownload EnablePublicLink EnablePostUsernameOverride
  EnablePostIconOverride EnableThemeSelection AllowCustomThemes ExperimentalTimezone ExperimentalViewArchivedChannels
  ExperimentalEnablePostMetadata ExperimentalEnableAutomaticReplies SendPushNotifications SendEmailNotifications
  EnableEmailBatching AllowBannerDismissal`;

const OFF = `EnableDeveloper EnableDiagnostics DiagnosticsEnabled EnableSaml EnableSignUpWithGitLab
  EnableSignUpWithOffice365 EnableLdap EnableBanner EnableCustomTermsOfService DataRetentionEnableMessageDeletion
  CloseUnusedDirectMessages ExperimentalDefaultChannelIsReadOnly ExperimentalHideDefaultChannelInSidebar
  ExperimentalClientSideCertEnable`;

const EMPTY = `WebsocketURL CustomUrlSchemes AllowedThemes GoogleDeveloperKey LdapLoginFieldName
  EmailLoginButtonColor EmailLoginButtonBorderColor EmailLoginButtonTextColor LDAPLoginButtonColor
  LDAPLoginButtonBorderColor LDAPLoginButtonTextColor SamlLoginButtonColor SamlLoginButtonBorderColor
  SamlLoginButtonTextColor`;

/**
 * Splits at any run of white space, so the line breaks and indents inside the lists do no harm. A
 * space at the very start or end of a list would add an entry with an empty name.
 */
const all = (names: string, value: string) => Object.fromEntries(names.split(/\s+/).map((name) => [name, value]));

export const termsId = 'terms'.padEnd(26, 'x');

/**
 * The values are strings throughout, switches and numbers included. Later entries win: a name in
 * both ON and OFF ends up 'false', and a single value below beats all three lists. The banner has
 * its text and colours here while its switch, EnableBanner, stands in OFF.
 */
export const seedConfig = (address: string): ClientConfig => ({
  ...all(ON, 'true'),
  ...all(OFF, 'false'),
  ...all(EMPTY, ''),
  Version: '5.31.0',
  BuildNumber: '5.31.0',
  BuildDate: 'Mon Jan  4 09:00:00 UTC 2027',
  BuildHash: 'local',
  SiteName: 'Brevlo',
  SiteURL: address,
  AppDownloadLink: `${address}/pages/store.html`,
  TermsOfServiceLink: `${address}/pages/terms.html`,
  PrivacyPolicyLink: `${address}/pages/privacy.html`,
  TeammateNameDisplay: 'username',
  RestrictDirectMessage: 'any',
  AllowEditPost: 'always',
  PostEditTimeLimit: '-1',
  RestrictPostDelete: 'all',
  MaxPostSize: '4000',
  MaxFileSize: '52428800',
  MaxNotificationsPerChannel: '1000',
  TimeBetweenUserTypingUpdatesMilliseconds: '5000',
  MinimumHashtagLength: '3',
  MaxReviewPerUser: '3',
  ExperimentalGroupUnreadChannels: 'disabled',
  DefaultTheme: 'default',
  DiagnosticId: sid('team', 'diagnostic'),
  AndroidLatestVersion: '1.0.0',
  AndroidMinVersion: '1.0.0',
  IosLatestVersion: '1.0.0',
  IosMinVersion: '1.0.0',
  GifServiceApiKey: 'localgif',
  GifServiceApiSecret: 's'.repeat(64),
  SamlLoginButtonText: 'Company sign-in',
  BannerText: 'Maintenance on Sunday from 8 to 9.',
  BannerColor: '#FFC800',
  BannerTextColor: '#262626',
  CustomTermsOfServiceId: termsId,
  CustomTermsOfServiceReAcceptancePeriod: '365',
});
