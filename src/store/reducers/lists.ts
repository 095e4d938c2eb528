/** The items that pass a test; the same list when all of them do. */
export function keep<T>(list: T[], test: (item: T) => boolean): T[] {
  const kept = list.filter(test);
  return kept.length === list.length ? list : kept;
}

export function without<T>(list: T[], item: T): T[] {
  return keep(list, (other) => other !== item);
}

/** Each item changed; the same list when none came out different. */
export function change<T>(list: T[], next: (item: T) => T): T[] {
  const changed = list.map(next);
  return changed.some((item, index) => item !== list[index]) ? changed : list;
}

/** The list with an item in front, and nowhere else. */
export function toFront<T>(list: T[], item: T): T[] {
  return list[0] === item ? list : [item, ...list.filter((other) => other !== item)];
}
