import { type RefObject, useEffect, useId, useRef, useState } from 'react';
import type { View } from 'react-native';
import type { Row, Rows } from '@/composer/suggestions/rows';
import { onBackPress } from '@/platform/backButton';
import { inBrowser } from '@/ui/touch/environment';

type ListKeys = {
  rows: Rows;
  /** What has been written. New letters begin anew at the first row. */
  text: string;
  onMove: (index: number) => void;
  onChoose: (row: Row) => void;
  onClose: () => void;
};

const FIELDS = 'input, textarea';
const KEYS = new Set(['ArrowDown', 'ArrowUp', 'Enter', 'Tab']);

function getFirstKey({ ids, at }: Rows): string {
  const index = ids.findIndex((_, place) => at(place).id !== undefined);
  return index < 0 ? '' : at(index).key;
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
export function useListKeys({ rows, text, onMove, onChoose, onClose }: ListKeys) {
  const box: RefObject<View | null> = useRef(null);
  const listId = useId();
  const optionId = (key: string) => `${listId}${key}`;
  const [moved, setMoved] = useState({ text: '', key: '' });
  // Right after the sign nothing was asked for yet, and return begins a new line.
  const first = /[@~:/]$/.test(text) ? '' : getFirstKey(rows);
  const chosen = moved.text === text ? moved.key : first;

  const latest = useRef<(key: string) => boolean>(() => false);
  latest.current = (key) => {
    if (!KEYS.has(key)) return false;
    const all = rows.ids.map((_, index) => ({ ...rows.at(index), index })).filter(({ id }) => id !== undefined);
    const place = all.findIndex((row) => row.key === chosen);
    const row = all[place];
    if (key === 'ArrowDown' || key === 'ArrowUp') {
      const step = key === 'ArrowDown' ? 1 : -1;
      const next = all.at(place < 0 && step < 0 ? -1 : (place + step) % all.length);
      if (!next) return false;
      setMoved({ text, key: next.key });
      onMove(next.index);
      return true;
    }
    if (row) onChoose(row);
    return row !== undefined;
  };

  const close = useRef(onClose);
  close.current = onClose;

  useEffect(() => {
    if (!inBrowser) return;
    const press = (event: KeyboardEvent) => {
      const isPlain = !(event.shiftKey || event.ctrlKey || event.altKey || event.metaKey || event.isComposing);
      if (!isPlain || !getField(box.current) || !latest.current(event.key)) return;
      event.preventDefault();
      event.stopPropagation();
    };
    // Escape is the way back, and here it leads out of the list.
    const back = onBackPress(() => {
      if (!getField(box.current)) return false;
      close.current();
      return true;
    });
    document.addEventListener('keydown', press, true);
    return () => {
      back.remove();
      document.removeEventListener('keydown', press, true);
    };
  }, []);

  useEffect(() => {
    if (!inBrowser || !chosen) return;
    const input = getField(box.current);
    input?.setAttribute('aria-activedescendant', `${listId}${chosen}`);
    return () => input?.removeAttribute('aria-activedescendant');
  }, [chosen, listId]);

  return { box, chosen, optionId };
}
