export type AutocompleteProps = {
  /** The whole text, and where the cursor stands in it. */
  value?: string;
  cursorPosition?: number;
  /** Gets the whole new text after a pick. */
  onChangeText: (text: string, fromSuggestion: true) => void;
  /** Where the text is written; without it the channel that is open. */
  channelId?: string;
  rootId?: string;
  /** Under the search bar, with the search's own flags. */
  isSearch?: boolean;
  enableDateSuggestion?: boolean;
  maxHeight?: number;
  nestedScrollEnabled?: boolean;
};

/** The suggestions for what is being typed stand here, over the text box. */
export function Autocomplete(_props: AutocompleteProps) {
  return null;
}
