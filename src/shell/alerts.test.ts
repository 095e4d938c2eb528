import { invalidResponseError } from '@/client/rest/client-error';
import { alertErrorIfInvalidPermissions, alertErrorWithFallback } from '@/shell/alerts';

const mockAlert = jest.fn();
jest.mock('@/platform/alert', () => ({ alert: (...args: unknown[]) => mockAlert(...args) }));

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
  const unanswered = invalidResponseError('', '');
  alertErrorWithFallback(intl, unanswered, fallback);
  jest.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  alertErrorWithFallback(intl, unanswered, fallback);
  alertErrorIfInvalidPermissions([{ data: true }, refused('Broken.', 500), refused('Not yours.', 403)]);
  expect(mockAlert.mock.calls.map(([title, message]) => title || message)).toEqual([
    'fallback',
    'No.',
    'known',
    'mobile.request.invalid_response',
    'mobile.offlineIndicator.offline',
    'Not yours.',
  ]);
});
