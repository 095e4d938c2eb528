// What the composers and those who write into them agree on.

/** Files on one post. */
export const MAX_FILE_COUNT = 5;

/** A message that only names an emoji after a plus sign is a reaction to the newest post. */
export const IS_REACTION_REGEX = /^(\+:([^:\s]*):)$/i;

/** App events with a text for the composer of the channel or of the open thread. */
export const INSERT_TO_DRAFT = 'insert_to_draft';
export const INSERT_TO_COMMENT = 'insert_to_comment';

export const ICON_SIZE = 24;
