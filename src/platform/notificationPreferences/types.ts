export type NotificationSound = { name: string; uri: string };

export type DeviceNotificationPreferences = {
  defaultUri: string;
  /** null stands for the default sound, "none" for silence. */
  selectedUri: string | null;
  sounds: NotificationSound[];
  shouldBlink: boolean;
  shouldVibrate: boolean;
};

/** The choices belong to the device: they outlive a sign-out and never reach the server. */
export interface NotificationPreferencesModule {
  getPreferences(): Promise<DeviceNotificationPreferences>;
  setNotificationSound(uri: string | null): void;
  setShouldVibrate(on: boolean): void;
  setShouldBlink(on: boolean): void;
  previewSound(uri: string): void;
}
