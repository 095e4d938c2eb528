import { useCallback, useEffect, useRef, useState } from 'react';
import type { ThunkResult } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { debounce } from '@/common/timing';

/** Where the rows of a list come from. */
export type RowSource<T> = {
  /** The rows as the store or the caller has them, in place of those that the pages brought. */
  rows?: readonly T[];
  /** Pages count from 0; an empty one is the last. */
  loadPage?(page: number): Promise<ThunkResult<readonly T[]>>;
  /** Asks the server for the term in small letters. */
  search?(term: string): Promise<ThunkResult<readonly T[]>>;
  /** Picks the rows that fit the term, as typed. Without it those show that the server has found. */
  filter?(rows: readonly T[], term: string): readonly T[];
  /** How long the search waits for the next letter. */
  searchDelay?: number;
};

export type PagedSearch<T> = {
  rows: readonly T[];
  term: string;
  status: 'loading' | 'ready' | 'failed';
  /** By id. They stay while the user looks for others. */
  chosen: ReadonlyMap<string, T>;
  toggle(row: T): void;
  search(term: string): void;
  loadMore(): void;
  retry(): void;
};

type Loaded<T> = { rows: readonly T[]; status: PagedSearch<T>['status'] };
/** Without rows until a search is answered. */
type Found<T> = { rows?: readonly T[]; status: PagedSearch<T>['status'] };

const LOAD_DELAY = 100;

/** Keyboards put one behind each word that they suggest. */
const withoutBlanks = (term: string): string => term.trim();

/** The server's pages move while somebody comes or goes, so that a row may come twice. */
function join<T extends { id: string }>(first: readonly T[], second: readonly T[]): readonly T[] {
  if (!second.length) return first;
  const ids = new Set(first.map(({ id }) => id));
  return [...first, ...second.filter(({ id }) => !ids.has(id))];
}

/** A list that grows page by page, can be searched, and keeps what was chosen in it. */
export function usePagedSearch<T extends { id: string }>(source: RowSource<T>): PagedSearch<T> {
  const [pages, setPages] = useState<Loaded<T>>({ rows: [], status: source.loadPage ? 'loading' : 'ready' });
  const [found, setFound] = useState<Found<T>>({ status: 'ready' });
  const [term, setTerm] = useState('');
  const [chosen, setChosen] = useState<ReadonlyMap<string, T>>(new Map());
  // What a late answer and a delayed call must see as it is by then.
  const now = useRef({ source, term: '', nextPage: 0, hasMore: true, isLoading: false });
  now.current.source = source;

  const loadPage = useCallback(async () => {
    const state = now.current;
    if (!state.source.loadPage || !state.hasMore || state.isLoading || state.term) return;
    state.isLoading = true;
    setPages(({ rows }) => ({ rows, status: 'loading' }));
    const { data } = await state.source.loadPage(state.nextPage);
    state.isLoading = false;
    // A page that failed is asked for again.
    if (data) {
      state.nextPage += 1;
      state.hasMore = data.length > 0;
    }
    setPages(({ rows }) => (data ? { rows: join(rows, data), status: 'ready' } : { rows, status: 'failed' }));
  }, []);
  useEffect(() => void loadPage(), [loadPage]);

  const runSearch = useCallback(async () => {
    const { source, term } = now.current;
    if (!source.search || !term) return;
    setFound(({ rows }) => ({ rows, status: 'loading' }));
    const { data } = await source.search(term.toLowerCase());
    // The user may have typed on: only the newest term has a say.
    if (now.current.term !== term) return;
    setFound(({ rows }) => (data ? { rows: data, status: 'ready' } : { rows, status: 'failed' }));
  }, []);

  const [loadMore] = useState(() => debounce(loadPage, LOAD_DELAY));
  const [searchSoon] = useState(() => debounce(runSearch, source.searchDelay ?? General.SEARCH_TIMEOUT_MILLISECONDS));

  const search = (text: string) => {
    setTerm(text);
    const next = withoutBlanks(text);
    if (next === now.current.term) return;
    now.current.term = next;
    if (!next) setFound({ status: 'ready' });
    else if (source.search) {
      setFound(({ rows }) => ({ rows, status: 'loading' }));
      searchSoon();
    }
  };

  const toggle = (row: T) =>
    setChosen((held) => {
      const next = new Map(held);
      if (!next.delete(row.id)) next.set(row.id, row);
      return next;
    });

  const listed = source.rows ?? pages.rows;
  const wanted = withoutBlanks(term);
  const matching = source.filter ? source.filter(join(listed, found.rows ?? []), wanted) : (found.rows ?? listed);
  return {
    // Whom a search has found may stand on a page that is still to come.
    rows: wanted ? matching : join(listed, [...chosen.values()]),
    term,
    status: wanted ? found.status : pages.status,
    chosen,
    toggle,
    search,
    loadMore,
    retry: () => void (wanted ? runSearch() : loadPage()),
  };
}
