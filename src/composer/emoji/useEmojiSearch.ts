import { useEffect, useReducer } from 'react';
import { useSelector } from 'react-redux';
import type { searchEmojiNames } from '@/entities/emoji/search';
import type { StoreState } from '@/store/state';

let search: typeof searchEmojiNames | undefined;

/**
 * The emoji names that look like the term. What compares them is fetched for the first search, and nothing is known until
 * then; it would otherwise be part of every start, since several places use it.
 */
export function useEmojiSearch(term: string): readonly string[] | undefined {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const isWanted = term !== '';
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
  return useSelector((state: StoreState) => (isWanted ? search?.(state, term) : undefined));
}
