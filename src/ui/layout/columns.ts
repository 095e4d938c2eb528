/** Keeps forms readable in wide windows. */
export const formColumn = { width: '100%', maxWidth: 480, alignSelf: 'center' } as const;

/** What is read, as bulletins and lists are, gets longer lines. */
export const readingColumn = { width: '100%', maxWidth: 720, alignSelf: 'center' } as const;
