import { useEffect } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { RequestStatus } from '@/client/constants/values';
import { isMinimumServerVersion } from '@/common/versions';
import { ChannelRow } from '@/composer/suggestions/ChannelRow';
import {
  filterDirectAndGroupMessages,
  filterMyChannels,
  filterOtherChannels,
  filterPrivateChannels,
  filterPublicChannels,
  getChannelMention,
} from '@/composer/suggestions/channels';
import type { Section, Typed } from '@/composer/suggestions/section';
import {
  CHANNEL_MENTION_REGEX,
  CHANNEL_MENTION_SEARCH_REGEX,
  complete,
  getMatchTermForChannelMention,
} from '@/composer/suggestions/triggers';
import { getCurrentTeamId, getMyChannelMemberships } from '@/entities/base';
import { autocompleteChannelsForSearch, searchChannels } from '@/entities/channels/actions';
import { getServerVersion } from '@/entities/general/selectors';
import type { StoreState } from '@/store/state';

const SEARCH_DELAY = 200;

/** Channels to name. The server is asked once the typing pauses. */
export function useChannels({ value, cursor, before, isSearch, write }: Typed): Section[] {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const teamId = useSelector(getCurrentTeamId);
  const knowsConversations = isMinimumServerVersion(useSelector(getServerVersion), 5, 4);
  const isLoading = useSelector(
    (state: StoreState) => state.requests.channels.getChannels.status === RequestStatus.STARTED,
  );
  const myMembers = useSelector(getMyChannelMemberships);
  const term = getMatchTermForChannelMention(before, isSearch);
  const chatTerm = isSearch ? null : term;
  const searchTerm = isSearch ? term : null;
  const mine = useSelector((state: StoreState) => filterMyChannels(state, chatTerm));
  const others = useSelector((state: StoreState) => filterOtherChannels(state, chatTerm));
  const open = useSelector((state: StoreState) => filterPublicChannels(state, searchTerm));
  const closed = useSelector((state: StoreState) => filterPrivateChannels(state, searchTerm));
  const conversations = useSelector((state: StoreState) => filterDirectAndGroupMessages(state, searchTerm));

  useEffect(() => {
    if (term === null) return;
    const search = knowsConversations ? autocompleteChannelsForSearch : searchChannels;
    const timer = setTimeout(() => void dispatch(search(teamId, term)), SEARCH_DELAY);
    return () => clearTimeout(timer);
  }, [dispatch, term, teamId, knowsConversations]);

  if (term === null) return [];

  function choose(id: string): void {
    const name = getChannelMention(store.getState(), id);
    const flag = before.includes('in:') ? 'in:' : 'channel:';
    write(
      isSearch
        ? complete(value, cursor, CHANNEL_MENTION_SEARCH_REGEX, `${flag} ${name} `)
        : complete(value, cursor, CHANNEL_MENTION_REGEX, `~${name} `),
    );
  }
  const channel = { rowHeight: 40, Row: ChannelRow, choose };
  if (!isSearch) {
    return [
      { ...channel, key: 'myChannels', title: 'suggestion.mention.channels', rows: mine },
      { ...channel, key: 'otherChannels', title: 'suggestion.mention.morechannels', rows: others, isLoading },
    ];
  }
  const joined = open.filter((id) => myMembers[id]);
  return [
    { ...channel, key: 'publicChannels', title: 'suggestion.search.public', rows: joined },
    { ...channel, key: 'privateChannels', title: 'suggestion.search.private', rows: closed },
    {
      ...channel,
      key: 'directAndGroupMessages',
      title: 'suggestion.search.direct',
      rows: knowsConversations ? conversations : [],
      isLoading,
    },
  ];
}
