import { addHandler, press } from './handlers';

test('the newest handler is asked first, navigation last; one that throws does not hold up the others', () => {
  const asked: string[] = [];
  const handler = (name: string, takes: boolean) => () => {
    asked.push(name);
    return takes;
  };
  addHandler(handler('screen', false));
  addHandler(handler('navigation', true), 'last');
  const sheet = addHandler(handler('sheet', true));
  expect(press()).toBe(true);
  sheet.remove();
  sheet.remove();
  addHandler(() => {
    throw new Error('broken');
  });
  const error = jest.spyOn(console, 'error').mockImplementation();
  expect(press()).toBe(true);
  error.mockRestore();
  expect(asked).toEqual(['sheet', 'screen', 'navigation']);
});
