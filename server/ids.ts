import { randomBytes } from 'node:crypto';

export type SeedKind =
  'user' | 'team' | 'chan' | 'post' | 'file' | 'pack' | 'stic' | 'emoj' | 'avat' | 'note' | 'revi' | 'toke';

const LENGTH = 26;
const LETTERS = 'abcdefghijklmnopqrstuvwxyz';
const ALPHABET = `${LETTERS}0123456789`;

/** The id of a seeded record, which tests can work out from its name. */
export function sid(kind: SeedKind, name: string): string {
  const id = `${kind}${name}`.toLowerCase().replace(/[^a-z0-9]/g, '');
  if (id.length > LENGTH) throw new Error(`The name "${name}" is too long for an id.`);
  return id.padEnd(LENGTH, 'x');
}

/** A fresh id. It begins with a letter: the app keeps maps in order only when no key looks like a number. */
export function newId(): string {
  const bytes = randomBytes(LENGTH);
  return Array.from(bytes, (byte, index) => {
    const letters = index === 0 ? LETTERS : ALPHABET;
    return letters[byte % letters.length];
  }).join('');
}

export const isId = (text: string): boolean => /^(?=.*[a-z])[a-z0-9]{26}$/.test(text);
