import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { EMOJI_ROW_HEIGHT, EmojiNameRow } from '@/composer/suggestions/EmojiNameRow';
import { searchCustomEmojis } from '@/entities/emoji/actions';
import { canSearchCustomEmojis } from '@/entities/emoji/names';
import { getTheme } from '@/entities/preferences/selectors';
import { List } from '@/ui/lists/List';
import { EmptyStatePlaceholder, PLACEHOLDER_TYPE } from '@/ui/placeholders/EmptyStatePlaceholder';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const SEARCH_DELAY = 100;

type EmojiSearchResultsProps = {
  term: string;
  /** The names that look like it, once they are known. */
  similar: readonly string[] | undefined;
  onEmojiPress: (name: string) => void;
};

/** The emoji whose names look like the term; the server adds its own when the typing pauses. */
export function EmojiSearchResults({ term, similar, onEmojiPress }: EmojiSearchResultsProps) {
  const dispatch = useDispatch<Dispatch>();
  const style = getStyleSheet(useSelector(getTheme));
  const canSearch = useSelector(canSearchCustomEmojis);

  useEffect(() => {
    if (!canSearch) return;
    const timer = setTimeout(() => void dispatch(searchCustomEmojis(term)), SEARCH_DELAY);
    return () => clearTimeout(timer);
  }, [dispatch, canSearch, term]);

  return (
    <List
      data={similar}
      keyExtractor={(name) => name}
      getItemLayout={(_, index) => ({ index, offset: EMOJI_ROW_HEIGHT * index, length: EMOJI_ROW_HEIGHT })}
      keyboardShouldPersistTaps="always"
      keyboardDismissMode="on-drag"
      ListEmptyComponent={similar && <EmptyStatePlaceholder type={PLACEHOLDER_TYPE.RESULT} keyword={term} />}
      renderItem={({ item: name }) => (
        <Touchable testID="emoji-result" onPress={() => onEmojiPress(name)} style={style.row}>
          <EmojiNameRow id={name} />
        </Touchable>
      )}
    />
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { textHighlighted } }) => ({
  row: {
    height: EMOJI_ROW_HEIGHT,
    borderTopWidth: 1,
    borderLeftWidth: 1,
    borderRightWidth: 1,
    borderColor: changeOpacity(textHighlighted, 0.2),
  },
}));
