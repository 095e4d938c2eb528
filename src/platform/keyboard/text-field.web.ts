/** What brings the keyboard up on a touch screen. */
export const isTextField = (element: HTMLElement): boolean => element.matches('input, textarea, [contenteditable]');
