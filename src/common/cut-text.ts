const HALF_CHARACTER = /[\uD800-\uDBFF]$/;

/** The beginning of a text, without half an emoji at its end. */
export const cutText = (text: string, length: number): string => text.slice(0, length).replace(HALF_CHARACTER, '');
