/**
 * The built-in configuration. Addresses and keys belong to a deployment and are empty here. A build gets them from
 * `EXPO_PUBLIC_BREVLO_CONFIG` (JSON text, read when the bundle is made). In the browser `BREVLO_CONFIG` goes before them,
 * if a script of the page sets it before the app starts, as the local server's does.
 *
 * Everybody who opens the page or unpacks the phone package can read all of it, the keys and the guest's session too.
 */
export type ProfileLink = {
  type: string;
  url: string;
  textId: string;
  defaultMessage: string;
  icon: string;
  iconType: string;
  iconSize: number;
};

export type AppConfigRecord = typeof builtIn & {
  /** Asks for a client certificate on iOS, for which no build exists. */
  readonly ExperimentalClientSideCertEnable?: boolean;
  /** Further links that a person's profile shows. */
  readonly ExperimentalProfileLinks?: readonly ProfileLink[];
};

const noHeaders: Record<string, string> = {};

const builtIn = {
  // The chat server. In the browser it is the one that serves the page, so nothing needs to be set there. Who chooses
  // the one of the Japan region speaks Japanese.
  DefaultServerUrl: typeof document === 'undefined' ? '' : location.origin,
  JapanServerUrl: '',
  // The service with the pages of companies and the job board: its pages, and what answers the app's questions.
  DefaultHalvernFrontendUrl: '',
  DefaultHalvernBackendUrl: '',
  /** People on an older chat server are told that it has to be upgraded. */
  MinServerVersion: '4.0.0',

  // One session that everybody shares who has not signed in. Give it to an account that may do no harm.
  GuestToken: '',
  GuestUserId: '',
  EnableGuestUser: false,

  /** A press on an author's name mentions them; otherwise it opens their profile. */
  ExperimentalUsernamePressIsMention: false,

  // Ways to sign in that are not offered although the chat server has them. GitLab, SAML and Office 365 are offered
  // only where people choose their server, see AutoSelectServerUrl.
  HideEmailLoginExperimental: false,
  HideGitLabLoginExperimental: false,
  HideLDAPLoginExperimental: false,
  HideSAMLLoginExperimental: false,
  HideO365LoginExperimental: false,
  /** The id under which Google knows this app. */
  GoogleWebClientId: '',

  // Reports of crashes go to the crash service whose address with key ("DSN") is given; without one nothing is sent.
  SentryEnabled: true,
  SentryDsnIos: '',
  SentryDsnAndroid: '',
  SentryOptions: {
    deactivateStacktraceMerging: true,
    autoBreadcrumbs: { xhr: false, console: true },
  },
  /** Rows in the advanced settings that send a report on purpose. */
  ShowSentryDebugOptions: false,

  /** People get the server above. If not, they choose a region first, and may sign in through other services. */
  AutoSelectServerUrl: true,

  // Telling people of a newer version of the phone app. Nothing is told while the first is off. The third makes them
  // take it; the links lead to the store.
  EnableMobileClientUpgrade: false,
  EnableMobileClientUpgradeUserSetting: true,
  EnableForceMobileClientUpgrade: true,
  MobileClientUpgradeAndroidApkLink: '',
  MobileClientUpgradeIosIpaLink: '',

  /** Sent when the app asks the server for data, not for pictures and files. One named as a standard header replaces it. */
  CustomRequestHeaders: noHeaders,

  // Figures about use and about how long starts take, each for a service of its own; nothing is sent without its key
  // or address. The key has its service's address behind it: "https://key@host/path".
  SegmentApiKey: '',
  TelemetryEnabled: false,
  TelemetryUrl: '',
  TelemetryApiKey: '',

  // Pages that the app links to.
  PrivacyPolicyLink: '',
  TermConditionLink: '',
  FbPageLink: '',

  // Folders of pictures, each with "/" at its end; server/assets/content has one of each with all their names: the
  // banners of the board, the same in Japanese, and the pictures of industries and positions. Without the folder there
  // are no banners.
  BannerImagesLink: '',
  BannerImagesLinkJapan: '',
  IllustrationsLink: '',

  /** Where GIFs are searched for; server/services/gifs.ts shows what that service answers. Without it none are offered. */
  GifServiceUrl: '',
  // Used when the chat server's own configuration names no pair.
  GifServiceApiKey: '',
  GifServiceApiSecret: '',
  /** Has the still pictures of linked videos, at /vi/ID/…; without it such links have no preview of their own. */
  VideoThumbnailHost: '',
};

function kindOf(value: unknown): string {
  if (Array.isArray(value)) return 'list';
  return value === null ? 'null' : typeof value;
}

const kinds = new Map<string, string>([
  ...Object.entries(builtIn).map(([name, value]) => [name, kindOf(value)] as const),
  ['ExperimentalClientSideCertEnable', 'boolean'],
  ['ExperimentalProfileLinks', 'list'],
  ['testing', 'boolean'],
  ['LocalAccounts', 'list'],
]);

/** Other links may lead into the app of a store. */
const WEB_ADDRESS = /(Url|Host|ConditionLink|PolicyLink)$/;
const PICTURE_FOLDER = /^(Banner|Illustrations)/;

function findFault(name: string, value: unknown): string | undefined {
  const kind = kinds.get(name);
  if (!kind) return `There is no setting "${name}"`;
  if (kindOf(value) !== kind) return `"${name}" has to be of the kind ${kind}`;
  if (typeof value !== 'string' || value === '') return undefined;
  const isFolder = PICTURE_FOLDER.test(name);
  if ((isFolder || WEB_ADDRESS.test(name)) && !/^https?:\/\/./.test(value))
    return `"${name}" has to begin with https://`;
  return isFolder && !value.endsWith('/') ? `"${name}" has to end with /` : undefined;
}

/** Settings from outside that can be used, and what is wrong with the others. */
function sortOut(given: object): { settings: Record<string, unknown>; faults: string[] } {
  const settings: Record<string, unknown> = {};
  const faults: string[] = [];
  for (const [name, value] of Object.entries(given)) {
    const fault = findFault(name, value);
    if (fault) faults.push(fault);
    // An empty address leaves a page with the server that it comes from.
    else if (value || name !== 'DefaultServerUrl')
      settings[name] = typeof value === 'string' && name.endsWith('Url') ? value.replace(/\/+$/, '') : value;
  }
  return { settings, faults };
}

/** The same for JSON text. A build with a fault in it fails, see metro.config.js. */
export function readSettings(text: string | undefined): ReturnType<typeof sortOut> {
  try {
    const given: unknown = JSON.parse(text || '{}');
    if (typeof given === 'object' && given !== null && !Array.isArray(given)) return sortOut(given);
  } catch {}
  return { settings: {}, faults: ['This is no JSON record'] };
}

const page = sortOut(globalThis.BREVLO_CONFIG ?? {});
for (const fault of page.faults) console.error(`BREVLO_CONFIG: ${fault}.`);

export const AppConfig: AppConfigRecord = Object.freeze({
  ...builtIn,
  ...readSettings(process.env.EXPO_PUBLIC_BREVLO_CONFIG).settings,
  ...page.settings,
});
