import { IS_REACTION_REGEX } from '@/shell/views/post-box';
import {
  alertErrorIfInvalidPermissions,
  alertErrorWithFallback,
  throttle,
  toTitleCase,
  validatePreviousVersion,
} from '@/shell/views/utils';

const mockAlert = jest.fn();
jest.mock('@/platform/alert', () => ({ alert: (...args: unknown[]) => mockAlert(...args) }));

test.each([
  ['+:smile:', 'smile'],
  ['+::', ''],
  ['+:SMILE:', 'SMILE'],
  ['+:smile: yes', undefined],
])('%s reacts with %s', (text, name) => expect(IS_REACTION_REGEX.exec(text)?.[2]).toBe(name));

test('a burst of calls runs once at once and once after the wait', () => {
  jest.useFakeTimers();
  const run = jest.fn();
  const call = throttle(run, 1000, 'a');
  const start = Date.now();
  const times: number[] = [];
  run.mockImplementation(() => times.push(Date.now() - start));
  for (const pause of [0, 100, 100, 5000]) {
    jest.advanceTimersByTime(pause);
    call();
  }
  jest.advanceTimersByTime(5000);
  jest.useRealTimers();
  expect(times).toEqual([0, 1000, 5200]);
  expect(run).toHaveBeenCalledWith('a');
});

test('errors are shown in words', () => {
  const intl = { formatMessage: ({ id }: { id: string }) => id };
  const refused = (message: string, status_code: number) => ({
    error: Object.assign(new Error(message), { status_code }),
  });
  const fallback = { id: 'fallback', defaultMessage: '' };
  alertErrorWithFallback(intl, new Error('Network request failed'), fallback);
  alertErrorWithFallback(intl, new Error('No.'), fallback);
  alertErrorWithFallback(
    intl,
    Object.assign(new Error('No.'), { intl: { id: 'known', defaultMessage: '' } }),
    fallback,
  );
  alertErrorIfInvalidPermissions([{ data: true }, refused('Broken.', 500), refused('Not yours.', 403)]);
  expect(mockAlert.mock.calls.map(([title, message]) => title || message)).toEqual([
    'fallback',
    'No.',
    'known',
    'Not yours.',
  ]);
});

test('small texts', () => {
  expect(toTitleCase('hello WORLD')).toBe('Hello World');
  expect(['1.29.0', '', '1.30.0'].map(validatePreviousVersion)).toEqual([false, false, true]);
});
