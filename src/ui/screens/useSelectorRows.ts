import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import type { ThunkResult } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { debounce } from '@/common/timing';

/** Where the rows of a selector come from. */
export type SelectorSource<T> = {
  /** Rows that the menu brought along. */
  options?: readonly T[];
  loadPage?: (page: number) => Promise<ThunkResult<T[]>>;
  search?: (term: string) => Promise<ThunkResult<T[]>>;
  /** Whether a search shows as loading. */
  showsSearch?: boolean;
  filter: (rows: readonly T[], term: string) => T[];
};

const NO_ROWS: never[] = [];
const LOAD_DELAY = 100;

/** The rows of a selector: page after page, or what answers the search. */
export function useSelectorRows<T>(source: SelectorSource<T>) {
  const [rows, setRows] = useState<readonly T[]>(source.options ?? NO_ROWS);
  const [results, setResults] = useState<readonly T[]>(NO_ROWS);
  const [term, setTerm] = useState('');
  const [loading, setLoading] = useState(false);
  // What a late answer and a delayed call must see as it is by then.
  const now = useRef({ source, term, loading, page: -1, hasMore: Boolean(source.loadPage) });
  Object.assign(now.current, { source });

  const showLoading = useCallback((value: boolean) => {
    now.current.loading = value;
    setLoading(value);
  }, []);

  const loadMore = useMemo(
    () =>
      debounce(async () => {
        const { source, term, loading, page, hasMore } = now.current;
        if (!source.loadPage || !hasMore || loading || term) return;
        showLoading(true);
        const { data } = await source.loadPage(page + 1);
        // A page that failed is asked for again.
        if (data) {
          now.current.page = page + 1;
          now.current.hasMore = data.length > 0;
          setRows((held) => [...data, ...held]);
        }
        showLoading(false);
      }, LOAD_DELAY),
    [showLoading],
  );
  useEffect(() => loadMore(), [loadMore]);

  const runSearch = useMemo(
    () =>
      debounce(async () => {
        const { source, term } = now.current;
        if (!term) return;
        const wanted = term.toLowerCase();
        if (!source.search) {
          setResults(source.filter(source.options ?? NO_ROWS, wanted));
          return;
        }
        if (source.showsSearch) showLoading(true);
        const { data } = await source.search(wanted);
        // The user may have typed on: only the newest term has a say.
        const { term: newest } = now.current;
        if (newest === term) setResults(data ?? NO_ROWS);
        if (source.showsSearch && (newest === term || !newest)) showLoading(false);
      }, General.SEARCH_TIMEOUT_MILLISECONDS),
    [showLoading],
  );

  const search = (text: string) => {
    now.current.term = text;
    setTerm(text);
    if (text) runSearch();
    else setResults(NO_ROWS);
  };

  return {
    rows: term ? source.filter(results, term.toLowerCase()) : rows,
    term,
    loading,
    hasLoaded: now.current.page >= 0,
    loadMore,
    search,
  };
}
