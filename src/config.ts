/**
 * The built-in configuration. Addresses and keys belong to a deployment and are empty here. A phone build gets them
 * from `EXPO_PUBLIC_BREVLO_CONFIG` (JSON text, read when the bundle is made), a page from `BREVLO_CONFIG`, which the
 * server's own script sets before the app starts.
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
  readonly ExperimentalClientSideCertEnable?: boolean;
  readonly ExperimentalProfileLinks?: readonly ProfileLink[];
};

const noHeaders: Record<string, string> = {};

const builtIn = {
  DefaultServerUrl: '',
  JapanServerUrl: '',
  DefaultHalvernFrontendUrl: '',
  DefaultHalvernBackendUrl: '',
  MinServerVersion: '4.0.0',
  SegmentApiKey: '',

  GuestToken: '',
  GuestUserId: '',
  EnableGuestUser: false,

  ExperimentalUsernamePressIsMention: false,
  HideEmailLoginExperimental: false,
  HideGitLabLoginExperimental: false,
  HideLDAPLoginExperimental: false,
  HideSAMLLoginExperimental: false,
  HideO365LoginExperimental: false,
  GoogleWebClientId: '',

  SentryEnabled: true,
  SentryDsnIos: '',
  SentryDsnAndroid: '',
  SentryOptions: {
    deactivateStacktraceMerging: true,
    autoBreadcrumbs: { xhr: false, console: true },
  },

  ExperimentalNormalizeMarkdownLinks: true,

  AutoSelectServerUrl: true,
  EnableMobileClientUpgrade: false,
  EnableMobileClientUpgradeUserSetting: true,
  EnableForceMobileClientUpgrade: true,
  MobileClientUpgradeAndroidApkLink: '',
  MobileClientUpgradeIosIpaLink: '',
  ShowSentryDebugOptions: false,
  /** Sent with every request to the server; one with the name of a standard header replaces it. */
  CustomRequestHeaders: noHeaders,

  TelemetryEnabled: false,
  TelemetryUrl: '',
  TelemetryApiKey: '',

  PrivacyPolicyLink: '',
  TermConditionLink: '',
  FbPageLink: '',
  BannerImagesLink: '',
  BannerImagesLinkJapan: '',
  IllustrationsLink: '',

  GifServiceUrl: '',
  /** Used when the server's own configuration names no pair. */
  GifServiceApiKey: '',
  GifServiceApiSecret: '',
  VideoThumbnailHost: '',
};

/** Settings from outside; one of another kind than the built-in value is left out. */
function fitting(settings: Record<string, unknown> = {}): Record<string, unknown> {
  const kinds = new Map(Object.entries(builtIn).map(([key, value]) => [key, typeof value]));
  return Object.fromEntries(
    Object.entries(settings).filter(([key, value]) => !kinds.has(key) || kinds.get(key) === typeof value),
  );
}

function parseRecord(text: string | undefined): Record<string, unknown> {
  const value: unknown = text ? JSON.parse(text) : {};
  return typeof value === 'object' && value !== null ? { ...value } : {};
}

export const AppConfig: AppConfigRecord = Object.freeze({
  ...builtIn,
  ...fitting(parseRecord(process.env.EXPO_PUBLIC_BREVLO_CONFIG)),
  ...fitting(globalThis.BREVLO_CONFIG),
});
