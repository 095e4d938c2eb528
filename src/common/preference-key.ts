/** The key of a preference in the state's maps. */
export function getPreferenceKey(category: string, name: string): string {
  return `${category}--${name}`;
}
