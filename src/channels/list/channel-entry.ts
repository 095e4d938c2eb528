import type { ChannelRecord } from '@/client/records';

/** What a row of a channel list hands on when it is chosen. */
export type ChannelEntry = Pick<ChannelRecord, 'id' | 'display_name' | 'type'> & {
  /** A person, or a channel that the user is not in: it is joined before it is opened. */
  fake?: boolean;
  password_protected?: boolean;
};

export type ChooseChannel = (entry: ChannelEntry, currentChannelId: string) => void;
