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
  let anchor: { row: HTMLElement; top: number } | undefined;

  const remember = () => {
    const settings = maintain();
    anchor = undefined;
    if (!settings) return;
    const { length } = content.children;
    for (let index = settings.minIndexForVisible; index < length; index += 1) {
      const row = content.children[isInverted ? length - 1 - index : index];
      if (row instanceof HTMLElement && row.offsetHeight > 0 && row.offsetTop + row.offsetHeight > scroller.scrollTop) {
        anchor = { row, top: row.offsetTop };
        return;
      }
    }
  };

  const restore = () => {
    const settings = maintain();
    if (settings && anchor?.row.isConnected) {
      const before = scroller.scrollTop;
      // Not the distance to the edge: the list may have been scrolled since, and its event is still to come.
      const moved = anchor.row.offsetTop - anchor.top;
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
