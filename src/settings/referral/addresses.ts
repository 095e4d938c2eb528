const SEPARATOR = ', ';

/**
 * What stands in the field after a change. After an "@" the first letter of the own company's domain brings the whole of
 * it, and a blank makes room for the next address. Only typing does that: what is deleted stays deleted.
 */
export function completeAddresses(before: string, after: string, domain: string): string {
  const typed = after.length > before.length ? after.slice(-1) : '';
  if (typed && typed === domain[0] && before.endsWith('@')) return before + domain;
  if (typed === ' ' && before.trim() && !before.endsWith(SEPARATOR)) return before + SEPARATOR;
  return after;
}

export const readAddresses = (text: string): string[] => text.split(/[\s,]+/).filter(Boolean);
