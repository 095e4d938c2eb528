import { decodeEntity } from 'html-entities';

/** The text that a reference such as "&amp;" stands for. One that HTML does not know comes back as written. */
export function decodeReference(reference: string): string {
  return decodeEntity(reference, { level: 'html5' });
}
