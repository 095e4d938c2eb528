/** Keeps forms readable in wide windows. */
export const formColumn = { width: '100%', maxWidth: 480, alignSelf: 'center' } as const;

/** What is read, as bulletins and lists are, gets longer lines. */
export const readingColumn = { width: '100%', maxWidth: 720, alignSelf: 'center' } as const;

/** Beside something else. A phone leaves what has `flex: 1` out of the width of a message. */
export const restOfRow = { flexGrow: 1, flexShrink: 1 } as const;
