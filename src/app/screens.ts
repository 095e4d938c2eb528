import type { ReactNode } from 'react';
import { authScreens } from '@/auth/screens';
import { boardScreens } from '@/board/screens';
import { channelsScreens } from '@/channels/screens';
import { companiesScreens } from '@/companies/screens';
import { composerScreens } from '@/composer/screens';
import { postsScreens } from '@/posts/screens';
import { searchScreens } from '@/search/screens';
import { settingsScreens } from '@/settings/screens';

/** A component with whatever props its openers pass. */
export type Screen = (props: never) => ReactNode;

/** Loads the code of a screen when it is first opened. */
export type ScreenLoader = () => Promise<Screen>;

/**
 * Every screen, modal and overlay by the name under which navigation opens it: those of the rooms, and those that all
 * of them use.
 */
export const screens = {
  ...authScreens,
  ...boardScreens,
  ...channelsScreens,
  ...companiesScreens,
  ...composerScreens,
  ...postsScreens,
  ...searchScreens,
  ...settingsScreens,
  About: async () => (await import('@/app/About')).About,
  ClientUpgrade: async () => (await import('@/app/ClientUpgrade')).ClientUpgrade,
  ClientUpgradeListener: async () => (await import('@/app/ClientUpgradeListener')).ClientUpgradeListener,
  Notification: async () => (await import('@/app/Notification')).Notification,
  Code: async () => (await import('@/markdown/view/blocks/Code')).Code,
  Table: async () => (await import('@/markdown/view/blocks/Table')).Table,
  DropdownAlert: async () => (await import('@/ui/flash/DropdownAlert')).DropdownAlert,
  OptionsModal: async () => (await import('@/ui/sheets/OptionsModal')).OptionsModal,
  SelectorScreen: async () => (await import('@/ui/screens/SelectorScreen')).SelectorScreen,
  TableImage: async () => (await import('@/ui/screens/TableImage')).TableImage,
  TextPreview: async () => (await import('@/ui/screens/TextPreview')).TextPreview,
} satisfies Record<string, ScreenLoader>;

export type ScreenName = keyof typeof screens;

/** What an opener passes to a screen; navigation itself adds the component's id. */
export type ScreenProps<Name extends ScreenName> = (typeof screens)[Name] extends () => Promise<
  (props: infer Props) => unknown
>
  ? Omit<Props, 'componentId'>
  : object;
