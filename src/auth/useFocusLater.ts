import { type RefObject, useEffect } from 'react';

/** Gives a field the focus when its screen has slid in; a keyboard that comes up meanwhile makes the slide stutter. */
export function useFocusLater(field: RefObject<{ focus(): void } | null>, wait: number): void {
  useEffect(() => {
    const timer = setTimeout(() => field.current?.focus(), wait);
    return () => clearTimeout(timer);
  }, [field, wait]);
}
