import type { ChannelMembership, ChannelRecord } from '@/client/records';
import type { With } from '@/store/reducers/create';

/** A channel becomes the current one; `data` is empty when none does. `extra` is missing on some ways there. */
export type SelectChannel = With<{
  data: string;
  extra?: { channel?: ChannelRecord; member?: ChannelMembership; teamId?: string };
}>;
