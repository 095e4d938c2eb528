import type { MessageId } from './formatter';

/** Marks a message id that is formatted elsewhere, so that a search for the id finds it. */
export function t<Id extends MessageId>(id: Id): Id {
  return id;
}
