type QueryValue = string | number | boolean | null | undefined;

/** "?" and the parameters in their order, or "" when there are none. A parameter without a value is sent empty. */
export function buildQueryString(parameters: { readonly [name: string]: QueryValue }): string {
  const pairs = Object.entries(parameters).map(
    ([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value ?? '')}`,
  );
  return pairs.length > 0 ? `?${pairs.join('&')}` : '';
}
