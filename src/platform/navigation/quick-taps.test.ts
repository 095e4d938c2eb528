import { noteBackButton } from './quick-taps';

// Each case has a place of its own, so that none goes on from the one before.
test.each([
  ['touch', 100, 'second', ['first', 'second']],
  ['touch', 200, 'dialog', ['first']],
  ['touch', 300, 'close', ['first', 'close']],
  ['mouse', 400, 'sticker', ['first']],
])('of quick clicks (%s, at %s), one on the first button and three on %s, these buttons hear', (...values) => {
  const [pointerType, clientX, after, expected] = values;
  document.body.innerHTML = `<div data-testid="screen-Home">
    <button id="first"></button><button id="second"></button>
    <div data-testid="keyboard-StickerPicker"><button id="sticker"></button></div>
    <div aria-modal="true"><button id="dialog"></button><button id="close"></button></div>
  </div>`;
  noteBackButton(document.getElementById('close'));
  window.dispatchEvent(Object.assign(new Event('pointerdown'), { pointerType }));
  const pressed = new Set<string>();
  document.body.onclick = ({ target }) => target instanceof Element && pressed.add(target.id);
  for (const [index, id] of ['first', after, after, after].entries()) {
    const click = new MouseEvent('click', { bubbles: true, detail: index + 1, clientX });
    document.getElementById(id)?.dispatchEvent(click);
  }
  expect([...pressed]).toEqual(expected);
});
