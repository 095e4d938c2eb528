import { type AutoResponderEdits, getAutoResponderChanges } from '@/settings/notifications/auto-responder';
import { computeEmailInterval } from '@/settings/notifications/email-interval';
import { joinMentionKeys, splitMentionKeys } from '@/settings/notifications/mention-keys';

test.each<[string | undefined, boolean, string]>([
  ['anna,@anna', true, '@anna'],
  ['@anna,Anna', false, '@anna,Anna'],
  ['lunch,anna,anna', true, 'lunch,anna'],
  ['', false, ''],
  [undefined, false, ''],
])('the user name among the mention words "%s"', (keys, usernameMention, keywords) => {
  expect(splitMentionKeys(keys, 'anna')).toEqual({ usernameMention, keywords });
});

test.each([
  ['lunch, quay side', true, 'lunch,quayside,anna'],
  ['lunch,', true, 'lunch,,anna'],
  ['', true, 'anna'],
  ['', false, ''],
])('the mention words "%s" with the user name: %s', (keywords, usernameMention, keys) => {
  expect(joinMentionKeys(keywords, usernameMention, 'anna')).toBe(keys);
});

test.each([
  ['switched off', false, true, '900', '0'],
  ['not chosen yet, by a server that gathers mails', true, true, '-1', '900'],
  ['not chosen yet', true, false, '-1', '30'],
  ['hourly, by a server that no longer gathers mails', true, false, '3600', '30'],
  ['hourly', true, true, '3600', '3600'],
  ['nonsense', true, true, 'often', '900'],
])('mails that are %s', (_, enabled, batching, stored, interval) => {
  expect(computeEmailInterval(enabled, batching, stored)).toBe(interval);
});

const stored = { auto_responder_active: 'true', auto_responder_message: 'Back on Monday.' };
const off = { auto_responder_active: 'false' };

test.each<[string, { wasOn: boolean; stored: object; edits: AutoResponderEdits }, object]>([
  ['nothing was touched', { wasOn: true, stored, edits: {} }, {}],
  ['switched on and off again', { wasOn: false, stored: off, edits: { isOn: false } }, off],
  [
    'switched on without words',
    { wasOn: false, stored: off, edits: { isOn: true, message: '' } },
    { auto_responder_active: 'true', auto_responder_message: 'Away.' },
  ],
  ['switched off', { wasOn: true, stored, edits: { isOn: false } }, { auto_responder_active: 'false' }],
  [
    'other words while it is on',
    { wasOn: true, stored, edits: { message: 'Back on Friday.' } },
    { auto_responder_message: 'Back on Friday.' },
  ],
])('the automatic reply: %s', (_, responder, changes) => {
  expect(getAutoResponderChanges({ ...responder, stored: { ...responder.stored }, defaultMessage: 'Away.' })).toEqual(
    changes,
  );
});
