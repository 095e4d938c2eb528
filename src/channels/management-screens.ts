// Where channels and people are found and chosen, made and changed. Loaded as one, these screens keep what they share to
// themselves. It would otherwise be among what every start loads.
export { JoinChannelAuth } from '@/channels/find/JoinChannelAuth';
export { MoreChannels } from '@/channels/find/MoreChannels';
export { CreateChannel } from '@/channels/form/CreateChannel';
export { EditChannel } from '@/channels/form/EditChannel';
export { ChannelAddMembers } from '@/channels/info/ChannelAddMembers';
export { ChannelInfo } from '@/channels/info/ChannelInfo';
export { ChannelMembers } from '@/channels/info/ChannelMembers';
export { MoreDirectMessages } from '@/channels/people/MoreDirectMessages';
export { UserProfile } from '@/channels/people/UserProfile';
export { SelectorScreen } from '@/ui/screens/SelectorScreen';
