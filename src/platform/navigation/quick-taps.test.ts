import { noteBackButton } from './quick-taps';

// Each case has a place of its own, so that none goes on from the one before.
test.each([
  ['touch', 100, 'second', ['first', 'second', 'second', 'second']],
  ['touch', 200, 'dialog', ['first']],
  ['touch', 300, 'close', ['first', 'close']],
  ['mouse', 400, 'first', ['first', 'first', 'first', 'first']],
  ['mouse', 500, 'second', ['first', 'second', 'second']],
  ['mouse', 600, 'dialog', ['first']],
  ['mouse', 700, 'sticker', ['first']],
])('of quick clicks (%s, at %s), one on the first button and three on %s, these buttons hear', (...values) => {
  const [pointerType, clientX, after, expected] = values;
  document.body.innerHTML = `<div data-testid="screen-Home">
    <button id="first"></button><button id="second"></button>
    <div data-testid="keyboard-StickerPicker"><button id="sticker"></button></div>
    <div aria-modal="true"><button id="dialog"></button><button id="close"></button></div>
  </div>`;
  noteBackButton(document.getElementById('close'));
  window.dispatchEvent(Object.assign(new Event('pointerdown'), { pointerType }));
  const pressed: string[] = [];
  document.body.onclick = ({ target }) => target instanceof Element && pressed.push(target.id);
  for (const [index, id] of ['first', after, after, after].entries()) {
    for (const type of ['mousedown', 'click']) {
      const event = new MouseEvent(type, { bubbles: true, detail: index + 1, clientX });
      Object.defineProperty(event, 'timeStamp', { value: index * 400 });
      document.getElementById(id)?.dispatchEvent(event);
    }
  }
  expect(pressed).toEqual(expected);
});

test('the second tap of a finger puts no cursor into a field that has just opened', () => {
  document.body.innerHTML = `<button></button><div aria-modal="true"><textarea></textarea></div>`;
  window.dispatchEvent(Object.assign(new Event('pointerdown'), { pointerType: 'touch' }));
  const tap = (type: string, selector: string) =>
    document
      .querySelector(selector)
      ?.dispatchEvent(new MouseEvent(type, { bubbles: true, cancelable: true, detail: 1, clientX: 800 }));
  tap('click', 'button');
  expect(tap('mousedown', 'textarea')).toBe(false);
});
