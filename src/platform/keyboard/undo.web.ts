/** React repeats an area's text in the page after each letter, and then Chrome undoes no more than that letter. */
export function keepUndo(): void {
  document.addEventListener('focusin', ({ target }) => {
    if (target instanceof HTMLTextAreaElement) {
      Object.defineProperty(target, 'defaultValue', { value: '', writable: true });
    }
  });
}
