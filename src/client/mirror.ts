type Mirror<Name extends string> = { readonly [K in Name]: K };

/** A table in which every member's text is its own name. */
export function mirror<const Name extends string>(...names: Name[]): Mirror<Name> {
  return Object.fromEntries(names.map((name) => [name, name])) as Mirror<Name>;
}

/** The start, success and failure types of each server operation: `LOGIN` gives `LOGIN_REQUEST` and so on. */
export function requestTypes<const Stem extends string>(
  ...stems: Stem[]
): Mirror<`${Stem}_${'REQUEST' | 'SUCCESS' | 'FAILURE'}`> {
  return mirror(
    ...stems.flatMap((stem) => [`${stem}_REQUEST`, `${stem}_SUCCESS`, `${stem}_FAILURE`] as const),
  ) as Mirror<`${Stem}_${'REQUEST' | 'SUCCESS' | 'FAILURE'}`>;
}
