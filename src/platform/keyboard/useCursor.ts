import { useState } from 'react';
import type { TextInputProps } from 'react-native';

type Selection = NonNullable<TextInputProps['selection']>;

/** The place in `next` before what both texts end in. */
export function findCursor(text: string, next: string): number {
  let same = 0;
  while (same < Math.min(text.length, next.length) && text.at(-1 - same) === next.at(-1 - same)) same++;
  return next.length - same;
}

/**
 * A text that is set from outside takes the cursor to its end. This keeps it before what follows the change; the user
 * moves it freely afterwards. The answer's members belong to the field.
 */
export function useCursor(onSelectionChange: TextInputProps['onSelectionChange'], first?: number) {
  const [selection, setSelection] = useState<Selection | undefined>(first === undefined ? undefined : { start: first });
  const moveTo = (position: number) => setSelection({ start: position, end: position });
  const field = {
    selection,
    onSelectionChange: (event: Parameters<NonNullable<typeof onSelectionChange>>[0]) => {
      setSelection(undefined);
      onSelectionChange?.(event);
    },
  };
  return { field, moveTo };
}
