/** The browser draws scroll bars and other parts of its own to match. */
export function setAppearance(scheme: 'light' | 'dark'): void {
  const { style } = document.documentElement;
  if (style.colorScheme !== scheme) style.colorScheme = scheme;
}
