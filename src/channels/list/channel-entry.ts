import type { ChannelRecord } from '@/client/records';

/** What a row of a channel list hands on when it is chosen. */
export type ChannelEntry = Pick<ChannelRecord, 'id' | 'display_name' | 'type'> & {
  /** With the type of a direct channel it stands for a person, and the id is theirs. */
  fake?: boolean;
};

export type ChooseChannel = (entry: ChannelEntry) => void;
