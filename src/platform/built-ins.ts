type Test<T> = (item: T, index: number, list: T[]) => unknown;

function at<T>(this: ArrayLike<T>, index: number): T | undefined {
  return this[index < 0 ? this.length + index : index];
}

function findLastIndex<T>(this: T[], test: Test<T>): number {
  let index = this.length - 1;
  while (index >= 0 && !test(this[index] as T, index, this)) index -= 1;
  return index;
}

function findLast<T>(this: T[], test: Test<T>): T | undefined {
  return this[findLastIndex.call(this, test as Test<unknown>)];
}

const hasOwn = (object: object, key: PropertyKey): boolean =>
  Object.getOwnPropertyDescriptor(object, key) !== undefined;

function add(target: object, parts: Record<string, unknown>): void {
  for (const [name, value] of Object.entries(parts)) {
    if (!(name in target)) Object.defineProperty(target, name, { value, writable: true, configurable: true });
  }
}

// Browsers that an old phone or computer has kept since 2021 lack these. Older ones are told so by the page itself.
add(Array.prototype, { at, findLast, findLastIndex });
add(String.prototype, { at });
add(Object, { hasOwn });
