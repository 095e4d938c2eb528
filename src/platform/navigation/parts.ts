import type { FunctionComponent } from 'react';
import { lazily } from '@/common/lazily';

const missing = new Set<() => Promise<void>>();

/**
 * A lazy component that is fetched together with the first screen that draws it. The screen waits for it, so that nothing
 * comes late or is missing without a connection. Meant for what is heavy and drawn by screens of several parts of the
 * build, which every start would otherwise load.
 */
export function ownPart<Props extends object>(load: () => Promise<FunctionComponent<Props>>): FunctionComponent<Props> {
  const Part = lazily(load);
  const fetch = () => Part.fetch().then(() => void missing.delete(fetch));
  missing.add(fetch);
  // Whoever waits for the parts tries again, and tells when that fails too.
  fetch().catch(() => {});
  return Part;
}

/** Fetches what the screens loaded so far still lack. */
export async function fetchParts(): Promise<void> {
  while (missing.size) await Promise.all([...missing].map((fetch) => fetch()));
}
