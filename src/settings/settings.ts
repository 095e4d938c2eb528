// All settings come with one fetch: what they share would otherwise be loaded at every start.
export { ClockDisplaySettings } from '@/settings/display/ClockDisplaySettings';
export { DisplaySettings } from '@/settings/display/DisplaySettings';
export { SelectTimezone } from '@/settings/display/SelectTimezone';
export { SidebarSettings } from '@/settings/display/SidebarSettings';
export { ThemeSettings } from '@/settings/display/ThemeSettings';
export { TimezoneSettings } from '@/settings/display/TimezoneSettings';
export { AdvancedSettings } from '@/settings/menu/AdvancedSettings';
export { Settings } from '@/settings/menu/Settings';
export { NotificationSettings } from '@/settings/notifications/NotificationSettings';
export { NotificationSettingsAutoResponder } from '@/settings/notifications/NotificationSettingsAutoResponder';
export { NotificationSettingsEmail } from '@/settings/notifications/NotificationSettingsEmail';
export { NotificationSettingsMentions } from '@/settings/notifications/NotificationSettingsMentions';
export { NotificationSettingsMentionsKeywords } from '@/settings/notifications/NotificationSettingsMentionsKeywords';
export { NotificationSettingsMobile } from '@/settings/notifications/NotificationSettingsMobile';
export { EditProfile } from '@/settings/profile/EditProfile';
