import type { DialogElement } from '@/client/records';
import { checkDialogElementForError, type DialogValue } from '@/composer/dialogs/check-element';

const options = [{ text: 'One', value: 'one' }];

test.each<[Partial<DialogElement>, DialogValue, string | undefined]>([
  [{ type: 'text' }, null, 'mobile.dialog.error.required'],
  [{ type: 'text', optional: true, min_length: 3 }, '', undefined],
  [{ type: 'text', min_length: 3 }, 'ab', 'mobile.dialog.error.too_short'],
  [{ type: 'text', subtype: 'number' }, Number.NaN, 'mobile.dialog.error.required'],
  [{ type: 'text', subtype: 'number', min_length: 3 }, 0, undefined],
  [{ type: 'text', subtype: 'email' }, 'anna', 'password_send.error'],
  [{ type: 'text', subtype: 'url' }, 'javascript:alert(1)', 'mobile.flash_message.url_requirement'],
  [{ type: 'bool' }, null, undefined],
  [{ type: 'radio', options }, 'two', 'mobile.dialog.error.not_offered'],
  [{ type: 'select', options }, 'one', undefined],
  [{ type: 'select', data_source: 'users' }, 'some-user-id', undefined],
])('%j holding %j', (element, value, expected) => {
  const found = checkDialogElementForError({ name: 'x', display_name: 'X', type: 'text', ...element }, value);
  expect(found?.id).toBe(expected);
});
