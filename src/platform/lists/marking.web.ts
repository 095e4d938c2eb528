/** No other browser knows it. */
const isFirefox = typeof CSS !== 'undefined' && CSS.supports('-moz-appearance', 'none');

/**
 * Firefox looks for the end of what is being marked as if a list that stands upside down stood upright, and marks other
 * rows than the pointer has passed. For the press that begins in such a list.
 */
export function markUpsideDown({ button, detail, defaultPrevented, currentTarget: list }: MouseEvent): void {
  // The second press of a double click marks a word.
  if (!isFirefox || button !== 0 || detail !== 1 || defaultPrevented || !(list instanceof HTMLElement)) return;
  let end: CaretPosition | null = null;
  let isMarking = false;
  const stop = () => document.removeEventListener('mousemove', follow);
  const follow = ({ buttons, clientX, clientY }: MouseEvent) => {
    const selection = getSelection();
    // What was marked before the press is dragged away now. Where that ends, or the drag of a link, no button comes up.
    isMarking ||= selection?.isCollapsed === true;
    if (!isMarking || !buttons) return stop();
    // The browser marks right after the event.
    requestAnimationFrame(() => {
      const place = document.caretPositionFromPoint(clientX, clientY);
      // Beside the rows the end stays where it was.
      if (place?.offsetNode instanceof Text && list.contains(place.offsetNode)) end = place;
      if (end && selection && !selection.isCollapsed) selection.extend(end.offsetNode, end.offset);
    });
  };
  document.addEventListener('mousemove', follow);
  document.addEventListener('mouseup', stop, { once: true });
}
