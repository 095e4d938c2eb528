/** The key that closed the dialog comes up after it and would close the screen as well. */
function keepEscape(event: KeyboardEvent): void {
  if (event.key === 'Escape') event.stopImmediatePropagation();
}

/** Asks for the e-mail address of the account with a provider; null when the person closes the dialog. */
export function askForEmail(provider: string): Promise<string | null> {
  return new Promise((resolve) => {
    const dialog = document.createElement('dialog');
    dialog.style.cssText = 'border:0;border-radius:8px;padding:24px;width:280px;font:16px/24px Roboto,sans-serif';
    dialog.innerHTML =
      '<form method="dialog"><label></label><input type="email" name="email" required autocomplete="email"' +
      ' style="box-sizing:border-box;width:100%;margin:8px 0 16px;padding:8px;font:inherit">' +
      '<button value="ok">Continue</button> <button value="" formnovalidate>Cancel</button></form>';
    const label = dialog.querySelector('label');
    const input = dialog.querySelector('input');
    if (label) label.textContent = `Sign in with ${provider}: e-mail address`;
    input?.setAttribute('aria-label', 'E-mail address');
    dialog.oncancel = () => window.addEventListener('keyup', keepEscape, { capture: true, once: true });
    dialog.onclose = () => {
      dialog.remove();
      resolve(dialog.returnValue === 'ok' ? (input?.value ?? null) : null);
    };
    document.body.append(dialog);
    dialog.showModal();
  });
}
