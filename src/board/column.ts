/** In a wide window bulletins keep to lines that can be read. */
export const COLUMN = { alignSelf: 'center', maxWidth: 720, width: '100%' } as const;
