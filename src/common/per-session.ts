const renewals: (() => void)[] = [];

/**
 * For whatever a module keeps of the person who is signed in: queues, busy flags, what is on its way. A request that the
 * sign-out ends is never answered, and what waits for it would hold up the next person for good.
 */
export function perSession<T extends object>(make: () => T): { readonly current: T } {
  const value = { current: make() };
  renewals.push(() => {
    value.current = make();
  });
  return value;
}

/** Makes all of them anew, as the sign-out does. */
export function renewSession(): void {
  for (const renew of renewals) renew();
}
