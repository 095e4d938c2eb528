import { useMemo, useRef, useState } from 'react';
import { useSelector, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { handleCommentDraftChanged } from '@/composer/draft-actions';
import { handlePostDraftChanged } from '@/shell/views/channel';
import { getDraftForChannel, getThreadDraft } from '@/shell/views/selectors';
import type { DraftFile, StoreState } from '@/store/state';

/** Where a composer keeps what is written in it. It can be read and changed after the composer is gone. */
export type ComposerText = {
  value: string;
  getValue(): string;
  changeValue(text: string): void;
};

type Store = { getState(): StoreState; dispatch: Dispatch };

const getDraft = (state: StoreState, channelId: string, rootId: string) =>
  rootId ? getThreadDraft(state, rootId) : getDraftForChannel(state, channelId);

/**
 * The draft of a thread, or of a channel without a root id. Every change is in the store at once, so that nothing is
 * lost by leaving, whatever way.
 */
export function useDraft(channelId: string, rootId = ''): { text: ComposerText; files: DraftFile[] } {
  const store: Store = useStore<StoreState>();
  const { draft, files } = useSelector((state: StoreState) => getDraft(state, channelId, rootId));
  const text = useMemo(
    () => ({
      value: draft,
      getValue: () => getDraft(store.getState(), channelId, rootId).draft,
      changeValue: (next: string) =>
        store.dispatch(rootId ? handleCommentDraftChanged(rootId, next) : handlePostDraftChanged(channelId, next)),
    }),
    [store, draft, channelId, rootId],
  );
  return { text, files };
}

/** A text that begins empty and ends with its composer. */
export function useOwnText(): ComposerText {
  const [value, setValue] = useState('');
  const latest = useRef('');
  return useMemo(
    () => ({
      value,
      getValue: () => latest.current,
      changeValue: (next: string) => {
        latest.current = next;
        setValue(next);
      },
    }),
    [value],
  );
}
