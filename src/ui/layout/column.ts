/** Keeps forms readable in wide windows. */
export const column = { width: '100%', maxWidth: 480, alignSelf: 'center' } as const;
