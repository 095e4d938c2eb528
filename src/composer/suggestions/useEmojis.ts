import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { createSelector } from 'reselect';
import type { Dispatch } from '@/client/actions/types';
import { BuiltInEmojis, emojiCharacters, getEmojiByName } from '@/common/emojis';
import { useEmojiSearch } from '@/composer/emoji/useEmojiSearch';
import { EMOJI_ROW_HEIGHT, EmojiNameRow } from '@/composer/suggestions/EmojiNameRow';
import type { Section, Typed } from '@/composer/suggestions/section';
import { complete, EMOJI_REPLACED_REGEX, getMatchTermForEmoji, REACTION_REGEX } from '@/composer/suggestions/triggers';
import { autocompleteCustomEmojis } from '@/entities/emoji/actions';
import { canSearchCustomEmojis, getEmojiNames } from '@/entities/emoji/names';
import { addReactionToLatestPost, hasPostForReaction } from '@/shell/chat/emoji';
import type { StoreState } from '@/store/state';

/** The smileys come first among the names, and whoever looks through the whole list wants another emoji. */
const LEFT_OUT = 300;
const getFirstNames = createSelector([getEmojiNames], (names) => names.slice(LEFT_OUT).sort());

/** A standard emoji is written as its own characters, one that the server draws by its name. */
function writeEmoji(name: string): string {
  const emoji = BuiltInEmojis.has(name) ? undefined : getEmojiByName(name);
  return emoji ? emojiCharacters(emoji.filename) : `:${name}: `;
}

export function useEmojis({ value, cursor, before, isSearch, channelId, rootId, write }: Typed): Section[] {
  const dispatch = useDispatch<Dispatch>();
  const canSearch = useSelector(canSearchCustomEmojis);
  const term = isSearch ? null : getMatchTermForEmoji(before);
  const found = useEmojiSearch(term);
  const first = useSelector((state: StoreState) => (term === '' ? getFirstNames(state) : undefined));

  useEffect(() => {
    if (term && canSearch) void dispatch(autocompleteCustomEmojis(term));
  }, [dispatch, term, canSearch]);

  if (term === null) return [];

  function choose(name: string): void {
    // Only a message that is nothing else becomes a reaction, so that no text is lost.
    if (channelId && REACTION_REGEX.test(value) && dispatch(hasPostForReaction(rootId))) {
      void dispatch(addReactionToLatestPost(name, rootId));
      write('');
    } else {
      write(complete(value, cursor, EMOJI_REPLACED_REGEX, writeEmoji(name)));
    }
  }
  return [
    {
      key: 'emojis',
      rows: first ?? found ?? [],
      rowHeight: EMOJI_ROW_HEIGHT,
      Row: EmojiNameRow,
      choose,
      // Return after a smiley, such as ":P", begins a new line.
      isLikely: (name) => term.length > 1 && name.startsWith(term),
      mayBeNone: true,
    },
  ];
}
