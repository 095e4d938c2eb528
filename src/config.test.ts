import { AppConfig, readSettings } from '@/config';

it.each<[text: string, settings: object, fault: RegExp | null]>([
  ['{"DefaultServerUrl":"https://chat.example/"}', { DefaultServerUrl: 'https://chat.example' }, null],
  ['{"DefaultServerUrl":"chat.example","EnableGuestUser":true}', { EnableGuestUser: true }, /https/],
  ['{"TermConditionLink":"www.example/terms"}', {}, /https/],
  ['{"IllustrationsLink":"https://pictures.example"}', {}, /end with/],
  ['{"defaultServerUrl":"https://chat.example"}', {}, /no setting "defaultServerUrl"/],
  ['{"DefaultServerUrl":""}', {}, null],
  ['{"SentryEnabled":"no"}', {}, /boolean/],
  ['{"ExperimentalProfileLinks":{}}', {}, /list/],
  ['{"SentryEnabled":no}', {}, /no JSON/],
])('takes what can be used of %s and tells of the rest', (text, settings, fault) => {
  const read = readSettings(text);
  expect(read.settings).toEqual(settings);
  expect(read.faults).toEqual(fault ? [expect.stringMatching(fault)] : []);
});

it("speaks to the page's own server without any setting", () => {
  expect(AppConfig.DefaultServerUrl).toBe(location.origin);
});
