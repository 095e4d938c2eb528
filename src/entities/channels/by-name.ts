import { createSelectorCreator, lruMemoize } from 'reselect';
import type { ChannelRecord } from '@/client/records';
import { getCurrentUser } from '@/entities/base';
import { sortChannelsByDisplayName } from '@/entities/channels/helpers';
import type { StoreState } from '@/store/state';

type Channels = readonly ChannelRecord[];

const hasSameName = (a: ChannelRecord, b: ChannelRecord | undefined): boolean =>
  a === b || (a.id === b?.id && a.name === b.name && a.display_name === b.display_name);

const saysTheSame = (a: Channels | string | undefined, b: Channels | string | undefined): boolean =>
  a === b ||
  (Array.isArray(a) && Array.isArray(b) && a.length === b.length && a.every((each, i) => hasSameName(each, b[i])));

const createNamesSelector = createSelectorCreator({
  memoize: lruMemoize,
  memoizeOptions: { equalityCheck: saysTheSame },
});

/**
 * The ids of channels in the order of their names. Comparing by a locale's alphabet is slow, and every message changes
 * the record of its channel, so the order is kept until a name changes.
 */
export const makeGetIdsByName = (getChannels: (state: StoreState) => Channels) =>
  createNamesSelector([getChannels, (state: StoreState) => getCurrentUser(state)?.locale], (channels, locale) =>
    [...channels].sort((a, b) => sortChannelsByDisplayName(locale, a, b)).map(({ id }) => id),
  );
