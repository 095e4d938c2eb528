import type { ReactNode } from 'react';
import { authScreens } from '@/auth/screens';
import { boardScreens } from '@/board/screens';
import { channelsScreens } from '@/channels/screens';
import { companiesScreens } from '@/companies/screens';
import { postsScreens } from '@/posts/screens';
import { settingsScreens } from '@/settings/screens';

/** A component with whatever props its openers pass. */
export type Screen = (props: never) => ReactNode;

/** Loads the code of a screen when it is first opened. */
export type ScreenLoader = () => Promise<Screen>;

const messages = () => import('@/app/message-screens');

/**
 * Every screen, modal and overlay by the name under which navigation opens it: those of the rooms, and those that all
 * of them use.
 */
export const screens = {
  ...authScreens,
  ...boardScreens,
  ...channelsScreens,
  ...companiesScreens,
  ...postsScreens,
  ...settingsScreens,
  Channel: async () => (await messages()).Channel,
  PublicChannelList: async () => (await messages()).PublicChannelList,
  ChannelPeek: async () => (await messages()).ChannelPeek,
  BulletinDetail: async () => (await messages()).BulletinDetail,
  BulletinAdd: async () => (await messages()).BulletinAdd,
  AddReaction: async () => (await messages()).AddReaction,
  InteractiveDialog: async () => (await messages()).InteractiveDialog,
  StickerMarket: async () => (await messages()).StickerMarket,
  PostOptions: async () => (await messages()).PostOptions,
  ReactionList: async () => (await messages()).ReactionList,
  ReportPost: async () => (await messages()).ReportPost,
  EditPost: async () => (await messages()).EditPost,
  GifSearch: async () => (await messages()).GifSearch,
  LongPost: async () => (await messages()).LongPost,
  Search: async () => (await messages()).Search,
  TopicFullList: async () => (await messages()).TopicFullList,
  ChannelSuggestion: async () => (await messages()).ChannelSuggestion,
  Permalink: async () => (await messages()).Permalink,
  PinnedPosts: async () => (await messages()).PinnedPosts,
  FlaggedPosts: async () => (await messages()).FlaggedPosts,
  RecentMentions: async () => (await messages()).RecentMentions,
  About: async () => (await import('@/app/About')).About,
  ClientUpgrade: async () => (await import('@/app/ClientUpgrade')).ClientUpgrade,
  ClientUpgradeListener: async () => (await import('@/app/ClientUpgradeListener')).ClientUpgradeListener,
  Notification: async () => (await import('@/app/Notification')).Notification,
  // A whole code block of a message looks like a text file.
  Code: async () => (await import('@/ui/screens/TextPreview')).TextPreview,
  Table: async () => (await import('@/markdown/view/blocks/Table')).Table,
  DropdownAlert: async () => (await import('@/ui/flash/DropdownAlert')).DropdownAlert,
  OptionsModal: async () => (await import('@/ui/sheets/OptionsModal')).OptionsModal,
  SelectorScreen: async () => (await import('@/channels/management-screens')).SelectorScreen,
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
