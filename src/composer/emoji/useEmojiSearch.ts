import { useEffect, useReducer } from 'react';
import { useSelector } from 'react-redux';
import type { searchEmojiNames } from '@/entities/emoji/search';
import type { StoreState } from '@/store/state';

let search: typeof searchEmojiNames | undefined;

/**
 * The emoji names that look like the term. What compares them would otherwise be part of every start, since several places
 * use it. It is fetched once a term may come, which is an empty one then, and nothing is known before it is here.
 */
export function useEmojiSearch(term: string | null): readonly string[] | undefined {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const isWanted = term !== null;
  useEffect(() => {
    if (!isWanted || search) return;
    import('@/entities/emoji/search').then(
      (module) => {
        search = module.searchEmojiNames;
        redraw();
      },
      () => {},
    );
  }, [isWanted]);
  return useSelector((state: StoreState) => (term ? search?.(state, term) : undefined));
}
