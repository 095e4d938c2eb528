/** The screens of this room by the names under which navigation opens them. */
export const settingsScreens = {
  EditProfile: async () => (await import('@/settings/profile/EditProfile')).EditProfile,
  Settings: async () => (await import('@/settings/menu/Settings')).Settings,
  SelectTeam: async () => (await import('@/settings/teams/SelectTeam')).SelectTeam,
  AdvancedSettings: async () => (await import('@/settings/menu/AdvancedSettings')).AdvancedSettings,
  DisplaySettings: async () => (await import('@/settings/display/DisplaySettings')).DisplaySettings,
  ThemeSettings: async () => (await import('@/settings/display/ThemeSettings')).ThemeSettings,
  ClockDisplaySettings: async () => (await import('@/settings/display/ClockDisplaySettings')).ClockDisplaySettings,
  TimezoneSettings: async () => (await import('@/settings/display/TimezoneSettings')).TimezoneSettings,
  SelectTimezone: async () => (await import('@/settings/display/SelectTimezone')).SelectTimezone,
  SidebarSettings: async () => (await import('@/settings/display/SidebarSettings')).SidebarSettings,
  NotificationSettings: async () =>
    (await import('@/settings/notifications/NotificationSettings')).NotificationSettings,
  NotificationSettingsAutoResponder: async () =>
    (await import('@/settings/notifications/NotificationSettingsAutoResponder')).NotificationSettingsAutoResponder,
  NotificationSettingsEmail: async () =>
    (await import('@/settings/notifications/NotificationSettingsEmail')).NotificationSettingsEmail,
  NotificationSettingsMentions: async () =>
    (await import('@/settings/notifications/NotificationSettingsMentions')).NotificationSettingsMentions,
  NotificationSettingsMentionsKeywords: async () =>
    (await import('@/settings/notifications/NotificationSettingsMentionsKeywords'))
      .NotificationSettingsMentionsKeywords,
  NotificationSettingsMobile: async () =>
    (await import('@/settings/notifications/NotificationSettingsMobile')).NotificationSettingsMobile,
  ChangePassword: async () => (await import('@/settings/profile/ChangePassword')).ChangePassword,
  ChangeLanguage: async () => (await import('@/settings/profile/ChangeLanguage')).ChangeLanguage,
  Referral: async () => (await import('@/settings/referral/Referral')).Referral,
  Webview: async () => (await import('@/ui/screens/Webview')).Webview,
};
