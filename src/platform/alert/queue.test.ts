import { type Alert, makeAlert } from './queue';

test('alerts come one after the other and close only through a button', () => {
  const log: string[] = [];
  let open: Alert | undefined;
  const alert = makeAlert((next) => {
    open = next;
    log.push(next ? `shows ${next.title}` : 'gone');
  });

  alert('First', 'Sure?', [
    { text: 'No' },
    {
      text: 'Yes',
      onPress: () => {
        log.push('yes');
        alert('Third');
      },
    },
  ]);
  alert('Second', undefined, [], { cancelable: true, onDismiss: () => log.push('dismissed') });
  const first = open;
  first?.dismiss();
  if (first?.buttons[1]) first.press(first.buttons[1]);
  first?.dismiss();
  expect(open?.buttons).toEqual([{ text: 'OK' }]);
  open?.dismiss();
  expect(log).toEqual(['shows First', 'gone', 'yes', 'shows Second', 'gone', 'dismissed', 'shows Third']);
});
