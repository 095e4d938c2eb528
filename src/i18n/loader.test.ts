import dayjs from 'dayjs';
import { createIntl } from './IntlProvider';
import {
  getLocalizedMessage,
  getTranslations,
  loadTranslations,
  onTranslationsLoaded,
  resetMomentLocale,
} from './loader';

const login = 'mobile.routes.login';

let mockOffline = true;
jest.mock('./languages', () => ({
  languages: new Map([
    [
      'ja',
      {
        catalogue: () => {
          if (mockOffline) throw new Error('offline');
          return Promise.resolve({ default: jest.requireActual('./catalogues/ja.json') });
        },
        dates: async () => ({ default: jest.requireActual('dayjs/locale/ja') }),
      },
    ],
  ]),
}));

test('a fetched language shows English until it is there', async () => {
  const heard = jest.fn();
  const stop = onTranslationsLoaded(heard);
  expect(createIntl('ja').formatMessage({ id: login })).toBe('Login');
  await loadTranslations('ja');
  expect(heard).not.toHaveBeenCalled();
  expect(dayjs.locale()).toBe('en');

  mockOffline = false;
  await loadTranslations('ja');
  stop();
  expect(heard).toHaveBeenCalledTimes(1);
  expect(createIntl('ja').formatMessage({ id: login })).toBe('ログイン');
  expect(createIntl('ja').formatMessage({ id: 'mobile.company.profile' })).toBe('Company Profile');
  expect(dayjs.locale()).toBe('ja');
  resetMomentLocale();
  expect(dayjs.locale()).toBe('en');
});

test('a code without a catalogue gets the Mongolian one', () => {
  expect(getTranslations('JA')[login]).toBe('Нэвтрэх');
  expect(dayjs.locale()).toBe('ja');
  expect(dayjs('2026-01-05').format('dddd')).toBe('Даваа');

  getTranslations('EN');
  resetMomentLocale();
  expect(dayjs('2026-01-05').format('dddd')).toBe('Monday');
});

test.each([
  ['mn-MN', 'Нэвтрэх'],
  ['en-US', 'Нэвтрэх'],
  ['xx', 'Login'],
])('%s shows %s', (locale, shown) => {
  expect(createIntl(locale).formatMessage({ id: login, defaultMessage: 'Default' })).toBe(shown);
});

test('reads single texts as they are stored', () => {
  expect(getLocalizedMessage('mn', 'mobile.managed.blocked_by')).toBe('Blocked by {vendor}');
  expect(getLocalizedMessage('mn', 'toString')).toBeUndefined();
});
