const field = document.createElement('textarea');

/** The browser knows all references by itself, so that no start has to load their long list. */
export function decodeReference(reference: string): string {
  field.innerHTML = reference;
  const text = field.value;
  // Of an unknown name the browser takes a known beginning: "&notit;" becomes "¬it;".
  return text.length > 1 && text.endsWith(';') ? reference : text;
}
