import { useEffect, useRef, useState } from 'react';
import { useDispatch, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { RequestStatus } from '@/client/constants/values';
import type { CompanyTeam } from '@/client/records';
import { getCurrentTeamId } from '@/entities/base';
import { filterChannelWithKeyword } from '@/entities/channels/helpers';
import { clearSearch, handleSearchDraftChanged, searchPostsWithParams } from '@/entities/search/actions';
import { useScreen } from '@/platform/navigation';
import { showsArchivedChannels } from '@/search/found-posts';
import { getDeviceUtcOffset, getUtcOffsetForTimeZone } from '@/shell/device/time-zone';
import type { StoreState } from '@/store/state';
import { getTimeZone } from '@/ui/dates/clock';

const PAGE_SIZE = 20;

type SearchedFor = { term: string; isOrSearch: boolean };

/** The companies and topics that were found. They show until the text is changed. */
export type LocalResults = {
  companies: readonly CompanyTeam[] | 'loading' | 'failed';
  topicIds: readonly string[];
};

/** What one screen searches for. `onEnd` is called when the posts are there, unless the user has typed on. */
export function useSearch(initialValue: string, onEnd: () => void) {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const [value, setValue] = useState(initialValue);
  const [cursorPosition, setCursorPosition] = useState(0);
  const [searched, setSearched] = useState<SearchedFor | null>(null);
  const [results, setResults] = useState<LocalResults | null>(null);
  /** Counts the texts, so that a late answer is told from that to the newest one. */
  const newest = useRef(0);
  const isSearching = useRef(false);

  const handleTextChanged = (text: string, moveCursor = false) => {
    newest.current += 1;
    setValue(text);
    setResults(null);
    if (moveCursor) setCursorPosition(text.length);
    dispatch(handleSearchDraftChanged(text));
    if (text || !searched) return;
    setSearched(null);
    void dispatch(clearSearch());
  };

  const searchCompany = async (term: string) => {
    const own = newest.current;
    const show = (companies: LocalResults['companies']) => {
      if (newest.current === own) setResults((held) => held && { ...held, companies });
    };
    show('loading');
    try {
      show(await Client4.searchTeams(term));
    } catch {
      show('failed');
    }
  };

  const searchPosts = async ({ term, isOrSearch }: SearchedFor) => {
    const state = store.getState();
    const params = {
      terms: term,
      is_or_search: isOrSearch,
      time_zone_offset: getTimeOffset(state),
      page: 0,
      per_page: PAGE_SIZE,
      include_deleted_channels: showsArchivedChannels(state),
    };
    isSearching.current = true;
    await dispatch(searchPostsWithParams(getCurrentTeamId(state), params));
    isSearching.current = false;
  };

  const search = async (terms: string, isOrSearch = false) => {
    const term = terms.trim();
    if (!term) return;
    // Behind the blank nothing more is suggested for the last word.
    handleTextChanged(`${term} `, true);
    const own = newest.current;
    setSearched({ term, isOrSearch });
    setResults({ companies: 'loading', topicIds: Object.keys(filterChannelWithKeyword(store.getState(), term)) });
    void searchCompany(term);
    await searchPosts({ term, isOrSearch });
    if (newest.current === own) onEnd();
  };

  const start = useRef(search);
  useEffect(() => void start.current(initialValue), [initialValue]);

  useScreen({
    screenDidAppear: () => {
      if (!searched || isSearching.current) return;
      // A search in another screen may have taken the place of this one's posts, or be about to.
      const { status } = store.getState().requests.search.searchPosts;
      const hasEnded = status === RequestStatus.SUCCESS || status === RequestStatus.FAILURE;
      if (!hasEnded || !hasPostsFor(store.getState(), searched.term)) void searchPosts(searched);
    },
  });

  return {
    value,
    cursorPosition,
    setCursorPosition,
    handleTextChanged,
    search,
    retryCompanies: () => void (searched && searchCompany(searched.term)),
    retryPosts: () => void (searched && searchPosts(searched)),
    searchedTerm: searched?.term ?? '',
    results,
  };
}

/** Whether the posts in the store are those that were found for the term. */
export const hasPostsFor = (state: StoreState, term: string): boolean =>
  state.entities.search.current[getCurrentTeamId(state)]?.params.terms === term;

/** Seconds ahead of UTC, so that the server knows when a day begins for the user. */
function getTimeOffset(state: StoreState): number {
  const zone = getTimeZone(state);
  return 60 * (zone ? getUtcOffsetForTimeZone(zone) : getDeviceUtcOffset());
}
