/** Makes a function that answers with the same list while its arguments are the same, for a list's `extraData`. */
export function makeExtraData(): (...values: unknown[]) => readonly unknown[] {
  let last: readonly unknown[] | undefined;
  return (...values) => {
    if (!last || last.length !== values.length || !values.every((value, index) => value === last?.[index])) {
      last = values;
    }
    return last;
  };
}
