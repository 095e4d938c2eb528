/** Every suggestion begins with one of these. */
export const mayHaveSuggestions = (text: string): boolean => /[@~:/]/.test(text);
