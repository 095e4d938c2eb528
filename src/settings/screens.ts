const settings = () => import('@/settings/settings');

/** The screens of this room by the names under which navigation opens them. */
export const settingsScreens = {
  EditProfile: async () => (await settings()).EditProfile,
  Settings: async () => (await settings()).Settings,
  SelectTeam: async () => (await import('@/settings/teams/SelectTeam')).SelectTeam,
  AdvancedSettings: async () => (await settings()).AdvancedSettings,
  DisplaySettings: async () => (await settings()).DisplaySettings,
  ThemeSettings: async () => (await settings()).ThemeSettings,
  ClockDisplaySettings: async () => (await settings()).ClockDisplaySettings,
  TimezoneSettings: async () => (await settings()).TimezoneSettings,
  SelectTimezone: async () => (await settings()).SelectTimezone,
  SidebarSettings: async () => (await settings()).SidebarSettings,
  NotificationSettings: async () => (await settings()).NotificationSettings,
  NotificationSettingsAutoResponder: async () => (await settings()).NotificationSettingsAutoResponder,
  NotificationSettingsEmail: async () => (await settings()).NotificationSettingsEmail,
  NotificationSettingsMentions: async () => (await settings()).NotificationSettingsMentions,
  NotificationSettingsMentionsKeywords: async () => (await settings()).NotificationSettingsMentionsKeywords,
  NotificationSettingsMobile: async () => (await settings()).NotificationSettingsMobile,
  ChangePassword: async () => (await import('@/settings/profile/ChangePassword')).ChangePassword,
  ChangeLanguage: async () => (await import('@/settings/profile/ChangeLanguage')).ChangeLanguage,
  Referral: async () => (await import('@/settings/referral/Referral')).Referral,
  Webview: async () => (await import('@/ui/screens/Webview')).Webview,
};
