/** The phone's own parts follow the phone. */
export function setAppearance(_scheme: 'light' | 'dark'): void {}
