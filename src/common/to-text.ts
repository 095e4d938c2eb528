/** For what others have written into a record: a text as it stands, and nothing for anything else. */
export const toText = (value: unknown): string => (typeof value === 'string' ? value : '');
