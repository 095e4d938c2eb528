// Each is matched against the text before the cursor.
export const AT_MENTION_REGEX = /\B(@([^@\r\n\s]*))$/i;
export const AT_MENTION_SEARCH_REGEX = /\bfrom:\s*(\S*)$/i;
export const CHANNEL_MENTION_REGEX = /\B(~([^~\r\n]*))$/i;
export const CHANNEL_MENTION_SEARCH_REGEX = /\b(?:in|channel):\s*(\S*)$/i;
export const DATE_MENTION_SEARCH_REGEX = /\b(?:on|before|after):\s*(\S*)$/i;
export const ALL_SEARCH_FLAGS_REGEX = /\b\w+:/g;

/** A name behind a colon, which may follow the sign that makes a whole message a reaction. */
const EMOJI_REGEX = /(^|\s|^\+|^-)(:([^:\s]*))$/i;
export const EMOJI_REPLACED_REGEX = /\B(:([^:\s]*))$/i;
export const REACTION_REGEX = /^\+:[^:\s]*$/;

/** Unlike the others matched against the whole text. */
const COMMAND_REGEX = /^\/([a-zA-Z-]*)$/;

/** Every suggestion begins with one of these signs. */
export const mayHaveSuggestions = (text: string): boolean => /[@~:/]/.test(text);

/** What has been written of a name so far: an empty text right after the sign, null where no name is being written. */
export function getMatchTermForAtMention(before: string, isSearch: boolean): string | null {
  const term = isSearch ? AT_MENTION_SEARCH_REGEX.exec(before)?.[1] : AT_MENTION_REGEX.exec(before)?.[2];
  return term?.toLowerCase() ?? null;
}

export function getMatchTermForChannelMention(before: string, isSearch: boolean): string | null {
  if (isSearch) return CHANNEL_MENTION_SEARCH_REGEX.exec(before)?.[1]?.toLowerCase() ?? null;
  const match = CHANNEL_MENTION_REGEX.exec(before);
  // Two of them strike a text through.
  if (!match || before[match.index - 1] === '~') return null;
  return match[2]?.toLowerCase() ?? null;
}

export const getMatchTermForEmoji = (before: string): string | null =>
  EMOJI_REGEX.exec(before)?.[3]?.toLowerCase() ?? null;
export const getMatchTermForCommand = (text: string): string | null => COMMAND_REGEX.exec(text)?.[1] ?? null;
export const getMatchTermForDateMention = (before: string): string | null =>
  DATE_MENTION_SEARCH_REGEX.exec(before)?.[1] ?? null;

/** The text with what was being written made into `written`. What stands behind the cursor stays. */
export const complete = (value: string, cursor: number, pattern: RegExp, written: string): string =>
  // A name may hold signs that mean something in a replacement.
  value.slice(0, cursor).replace(pattern, () => written) + value.slice(cursor);
