import { type RefObject, useEffect, useId, useRef, useState } from 'react';
import type { View } from 'react-native';
import { useSteady } from '@/common/useSteady';
import type { Row, Rows } from '@/composer/suggestions/rows';
import { onBackPress } from '@/platform/backButton';
import { isComposing } from '@/platform/common';
import { inBrowser } from '@/ui/touch/environment';

type ListKeys = {
  rows: Rows;
  /** What has been written. New letters begin anew at the likely row. */
  text: string;
  onChoose: (row: Row) => void;
  onClose: () => void;
};

const FIELDS = 'input, textarea';

/** The next row in a direction, past titles and around the ends. */
function getNeighbour({ ids, at }: Rows, index: number, step: 1 | -1): string {
  let next = index < 0 && step < 0 ? 0 : index;
  do next = (next + step + ids.length) % ids.length;
  while (at(next).id === undefined);
  return at(next).key;
}

/** The field that the list stands beside, while the cursor is in it. */
function getField(list: unknown): Element | null {
  if (!(list instanceof HTMLElement)) return null;
  let around = list.parentElement;
  while (around && !around.querySelector(FIELDS)) around = around.parentElement;
  const focused = document.activeElement;
  return focused?.matches(FIELDS) && around?.contains(focused) ? focused : null;
}

/**
 * Lets the keyboard of a computer choose from a list without leaving the field: up and down move, return and tab take
 * the row, escape closes. Answers the key of the row that return would take.
 */
export function useListKeys({ rows, text, onChoose, onClose }: ListKeys) {
  const box: RefObject<View | null> = useRef(null);
  const listId = useId();
  const optionId = (key: string) => `${listId}${key}`;
  const [moved, setMoved] = useState({ text: '', key: '' });
  // Right after the sign nothing was asked for yet, and return begins a new line.
  const first = inBrowser && !/[@~:/]$/.test(text) ? rows.likely : '';
  const chosen = moved.text === text ? moved.key : first;

  const close = useSteady(onClose);
  const handleKey = useSteady((key: string): boolean => {
    const index = rows.indexOf(chosen);
    if (key === 'ArrowDown' || key === 'ArrowUp') {
      setMoved({ text, key: getNeighbour(rows, index, key === 'ArrowDown' ? 1 : -1) });
      return true;
    }
    if ((key !== 'Enter' && key !== 'Tab') || index < 0) return false;
    onChoose(rows.at(index));
    return true;
  });

  useEffect(() => {
    if (!inBrowser) return;
    const press = (event: KeyboardEvent) => {
      const isPlain = !(event.shiftKey || event.ctrlKey || event.altKey || event.metaKey || isComposing(event));
      if (!isPlain || !getField(box.current) || !handleKey(event.key)) return;
      event.preventDefault();
      event.stopPropagation();
    };
    // Escape is the way back, and here it leads out of the list.
    const back = onBackPress(() => {
      if (!getField(box.current)) return false;
      close();
      return true;
    });
    document.addEventListener('keydown', press, true);
    return () => {
      back.remove();
      document.removeEventListener('keydown', press, true);
    };
  }, [close, handleKey]);

  useEffect(() => {
    if (!inBrowser || !chosen) return;
    const input = getField(box.current);
    input?.setAttribute('aria-activedescendant', `${listId}${chosen}`);
    return () => input?.removeAttribute('aria-activedescendant');
  }, [chosen, listId]);

  return { box, chosen, optionId };
}
