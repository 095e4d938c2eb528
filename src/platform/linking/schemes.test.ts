import { allowSchemes, isAllowed } from './schemes';

test('opens links to the web, mail, phone and app store, and what the server allows, never what runs code', () => {
  allowSchemes([' Slot: ', 'javascript']);
  const open = [
    'https://a.example',
    'HTTP://a.example',
    'mailto:a@a.example',
    'tel:1',
    'sms:1',
    'market://details?id=x',
    'slot://x',
  ];
  const refused = [
    'javascript:alert(1)',
    ' javascript:alert(1)',
    'java\nscript:alert(1)',
    'data:text/html,x',
    'file:///etc',
    'content://x',
    'intent://x',
    'other://x',
    'a.example',
  ];
  expect([...open, ...refused].filter(isAllowed)).toEqual(open);
});
