import './quick-taps';

test.each([
  ['mouse', 'first', 'first', true],
  ['mouse', 'first', 'second', false],
  ['touch', 'first', 'dialog', false],
])('the second of two quick clicks (%s, on %s) presses %s: %s', (pointerType, before, after, isPressed) => {
  document.body.innerHTML = `<div data-testid="screen-Home">
    <button id="first"></button><button id="second"></button><div aria-modal="true"><button id="dialog"></button></div>
  </div>`;
  const pressed: string[] = [];
  document.body.onclick = ({ target }) => target instanceof Element && pressed.push(target.id);
  const click = (id: string, detail: number) => {
    const press = (event: Event) => document.getElementById(id)?.dispatchEvent(event);
    press(Object.assign(new Event('pointerdown', { bubbles: true }), { pointerType }));
    press(new MouseEvent('mousedown', { bubbles: true, detail }));
    press(new MouseEvent('click', { bubbles: true, detail }));
  };
  click(before, 1);
  click(after, 2);
  expect(pressed).toEqual(isPressed ? [before, after] : [before]);
});
