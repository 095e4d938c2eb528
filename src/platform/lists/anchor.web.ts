export type Maintain = { minIndexForVisible: number; autoscrollToTopThreshold?: number | null };

/**
 * Keeps the first visible row where it is while rows before it come, go or change their height. Works on layout
 * positions, which an inverted list (turned upside down by a transform) has as any other; its first row stands last in
 * the page.
 */
export function keepAnchor(
  scroller: HTMLElement,
  maintain: () => Maintain | null | undefined,
  isInverted = false,
): () => void {
  const content = scroller.firstElementChild;
  if (!(content instanceof HTMLElement)) return () => {};
  let anchor: { row: HTMLElement; top: number; scrolled: number } | undefined;

  const remember = () => {
    const settings = maintain();
    anchor = undefined;
    if (!settings) return;
    const rows = [...content.children].filter((row): row is HTMLElement => row instanceof HTMLElement);
    if (isInverted) rows.reverse();
    const end = scroller.scrollTop + scroller.clientHeight;
    const isSeen = ({ offsetTop, offsetHeight }: HTMLElement) =>
      offsetHeight > 0 && offsetTop + offsetHeight > scroller.scrollTop && offsetTop < end;
    // Where only those in front are in sight, one of them stays.
    const row = rows.slice(settings.minIndexForVisible).find(isSeen) ?? rows.find(isSeen);
    if (row) anchor = { row, top: row.offsetTop, scrolled: scroller.scrollTop };
  };

  const restore = () => {
    const settings = maintain();
    if (settings && anchor?.row.isConnected) {
      // Not the distance to the edge: the list may have been scrolled since, and its event is still to come.
      const moved = anchor.row.offsetTop - anchor.top;
      // In a list that has become too short for its place, the browser has moved it to the end.
      const isAtEnd = scroller.scrollTop >= scroller.scrollHeight - scroller.clientHeight - 1;
      const before = isAtEnd ? Math.max(scroller.scrollTop, anchor.scrolled) : scroller.scrollTop;
      // Whoever stood at the very start wants to see what has come there.
      const atStart = moved > 0 && before <= (settings.autoscrollToTopThreshold ?? -1);
      if (Math.abs(moved) >= 1) scroller.scrollTop = atStart ? 0 : before + moved;
    }
    remember();
  };

  // Both report before the next frame is painted, so nothing is seen to jump.
  const rows = new MutationObserver(restore);
  rows.observe(content, { childList: true });
  const heights = new ResizeObserver(restore);
  heights.observe(content);
  scroller.addEventListener('scroll', remember, { passive: true });
  // The browser would do half of the same.
  scroller.style.setProperty('overflow-anchor', 'none');
  remember();
  return () => {
    rows.disconnect();
    heights.disconnect();
    scroller.removeEventListener('scroll', remember);
  };
}
