import { getAllowedThemes } from '@/settings/display/allowed-themes';
import { filteredTimezones } from '@/settings/display/time-zones';
import { completeState } from '@/store/root-reducer';

test.each([
  ['', ['default', 'dark']],
  [',dark,,default,', ['default', 'dark']],
  ['dark', ['dark']],
  [' dark', []],
])('the themes that the server allows with "%s"', (AllowedThemes, keys) => {
  const state = completeState({ entities: { general: { config: { AllowedThemes } } } });
  expect(getAllowedThemes(state).map(({ key }) => key)).toEqual(keys);
});

test.each([
  ['new york', ['America/New_York']],
  ['new_york', ['America/New_York']],
  ['AMERICA', ['America/Lima', 'America/New_York']],
  ['', ['America/Lima', 'America/New_York', 'UTC']],
])('time zones that fit "%s"', (text, found) => {
  expect(filteredTimezones(['America/Lima', 'America/New_York', 'UTC'], text)).toEqual(found);
});
