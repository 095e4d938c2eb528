import { useMemo } from 'react';
import { useSelector, useStore } from 'react-redux';
import type { Dispatch, StoreAction } from '@/client/actions/types';
import { changeDraft, draftTextChanged } from '@/composer/draft-actions';
import { getDraft } from '@/shell/chat/selectors';
import type { DraftFile, DraftPlace, StoreState } from '@/store/state';

/** Where a composer keeps what is written in it. It can be read and changed after the composer is gone. */
export type ComposerText = {
  value: string;
  getValue(): string;
  changeValue(text: string): void;
  /** Answers how to empty it, to be changed together with what else changes in the store. */
  clear(): StoreAction[];
};

type Store = { getState(): StoreState; dispatch: Dispatch };

/**
 * What has been written in a place so far. Every change is in the store at once, so that nothing is lost by leaving,
 * whatever way.
 */
export function useDraft({ channelId, rootId }: DraftPlace): { text: ComposerText; files: DraftFile[] } {
  const store: Store = useStore<StoreState>();
  const { draft, files } = useSelector((state: StoreState) => getDraft(state, { channelId, rootId }));
  const text = useMemo(() => {
    const place = { channelId, rootId };
    return {
      value: draft,
      getValue: () => getDraft(store.getState(), place).draft,
      changeValue: (next: string) => store.dispatch(changeDraft(place, next)),
      clear: () => [draftTextChanged(place, '')],
    };
  }, [store, draft, channelId, rootId]);
  return { text, files };
}
