export function revealFocused(_scrollView: unknown, _content: unknown): void {
  document.activeElement?.scrollIntoView?.({ block: 'nearest' });
}
