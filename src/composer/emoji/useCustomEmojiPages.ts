import { useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getCustomEmojis } from '@/entities/emoji/actions';
import { canSearchCustomEmojis } from '@/entities/emoji/names';
import { getConfig } from '@/entities/general/selectors';
import { incrementEmojiPickerPage } from '@/shell/chat/emoji';
import type { StoreState } from '@/store/state';

const PAGE_SIZE = 200;

/** Loads the server's own emoji page by page. A picker that opens later goes on where the last one ended. */
export function useCustomEmojiPages() {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const hasPages = useSelector(
    (state: StoreState) => getConfig(state).EnableCustomEmoji === 'true' && canSearchCustomEmojis(state),
  );
  const [isComplete, setIsComplete] = useState(false);
  const isLoading = useRef(false);

  async function loadMoreCustomEmojis(): Promise<void> {
    if (!hasPages || isComplete || isLoading.current) return;
    isLoading.current = true;
    const page = store.getState().views.emoji.emojiPickerCustomPage;
    const { data } = await dispatch(getCustomEmojis(page, PAGE_SIZE));
    isLoading.current = false;
    // After a failure the same page is asked for again when the end is reached next.
    if (!data) return;
    if (data.length < PAGE_SIZE) setIsComplete(true);
    else await dispatch(incrementEmojiPickerPage());
  }
  return { missingPages: hasPages && !isComplete, loadMoreCustomEmojis };
}
