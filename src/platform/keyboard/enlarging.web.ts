/**
 * An iPhone enlarges the page when a field with small letters gets the cursor, and leaves it so. This limit stops that
 * alone: two fingers still enlarge the page. Other phones would forbid them to, and do not know the property.
 */
export function keepSize(): void {
  if (!globalThis.CSS?.supports?.('-webkit-touch-callout', 'none')) return;
  const viewport = document.querySelector<HTMLMetaElement>('meta[name=viewport]');
  if (viewport) viewport.content += ', maximum-scale=1';
}
