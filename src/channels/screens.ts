const management = () => import('@/channels/management-screens');

/** The screens of this room by the names under which navigation opens them. Those around messages are in `app/screens.ts`. */
export const channelsScreens = {
  ChannelInfo: async () => (await management()).ChannelInfo,
  ChannelMembers: async () => (await management()).ChannelMembers,
  ChannelAddMembers: async () => (await management()).ChannelAddMembers,
  CreateChannel: async () => (await management()).CreateChannel,
  EditChannel: async () => (await management()).EditChannel,
  JoinChannelAuth: async () => (await management()).JoinChannelAuth,
  MoreChannels: async () => (await management()).MoreChannels,
  MoreDirectMessages: async () => (await management()).MoreDirectMessages,
  UserProfile: async () => (await management()).UserProfile,
  HomeTopBar: async () => (await import('@/channels/bars/HomeTopBar')).HomeTopBar,
  TopBarTitle: async () => (await import('@/channels/bars/TopBarTitle')).TopBarTitle,
  TopBarButton: async () => (await import('@/channels/bars/TopBarButton')).TopBarButton,
  TopBarProfileButton: async () => (await import('@/channels/bars/TopBarProfileButton')).TopBarProfileButton,
  Footer: async () => (await import('@/channels/bars/Footer')).Footer,
};
