import { combine, keyReducer } from '@/store/reducers/create';
import type { ChannelsState } from '@/store/state';

export const channels = combine<ChannelsState>({
  currentChannelId: keyReducer<ChannelsState['currentChannelId']>('', {}),
  channels: keyReducer<ChannelsState['channels']>({}, {}),
  channelsInTeam: keyReducer<ChannelsState['channelsInTeam']>({}, {}),
  myMembers: keyReducer<ChannelsState['myMembers']>({}, {}),
  membersInChannel: keyReducer<ChannelsState['membersInChannel']>({}, {}),
  stats: keyReducer<ChannelsState['stats']>({}, {}),
  groupsAssociatedToChannel: keyReducer<ChannelsState['groupsAssociatedToChannel']>({}, {}),
  totalCount: keyReducer<ChannelsState['totalCount']>(0, {}),
  manuallyUnread: keyReducer<ChannelsState['manuallyUnread']>({}, {}),
  joinableChannels: keyReducer<ChannelsState['joinableChannels']>({ trending: [], mostActive: [] }, {}),
  subscribedChannels: keyReducer<ChannelsState['subscribedChannels']>({}, {}),
});
