/** Marks a message id that is formatted elsewhere, so that a search for the id finds it. */
export function t<Id extends string>(id: Id): Id {
  return id;
}
