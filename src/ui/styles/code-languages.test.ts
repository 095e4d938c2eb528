import { getDisplayNameForLanguage } from '@/ui/styles/code-languages';

test.each([
  ['CPP', 'C++'],
  ['objectivec', 'Objective-C'],
  ['r', 'R'],
  ['js', ''],
  ['constructor', ''],
])('the code language %p is shown as %p', (key, name) => {
  expect(getDisplayNameForLanguage(key)).toBe(name);
});
