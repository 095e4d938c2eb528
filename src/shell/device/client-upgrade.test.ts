import { checkUpgradeType } from '@/shell/device/client-upgrade';

jest.mock('@/config', () => ({ AppConfig: { EnableForceMobileClientUpgrade: false } }));

test.each([
  ['1.4.0', '1.2.0', '1.5.0', 'can_upgrade'],
  ['1.1.0', '1.2.0', '1.5.0', 'must_upgrade'],
  ['1.6.0', '1.2.0', '1.5.0', 'is_beta'],
  ['1.5.0', '1.2.0', '1.5.0', 'no_upgrade'],
  ['1.10.0', '1.9.0', '1.10.0', 'no_upgrade'],
  // Without a latest version the least one still counts.
  ['1.1.0', '1.2.0', undefined, 'must_upgrade'],
  ['1.1.0', undefined, undefined, 'no_upgrade'],
  // A running hot update is not older than the version that it belongs to.
  ['1.2.3-5', '1.2.3', '1.2.3', 'no_upgrade'],
])('version %s against %s and %s is %s', (current, min, latest, type) => {
  const onError = jest.fn();
  expect(checkUpgradeType(current, min, latest, onError)).toBe(type);
  expect(onError).not.toHaveBeenCalled();
});

test('a version that is none prompts for nothing and is reported', () => {
  const onError = jest.fn();
  expect(checkUpgradeType('1.0.0', 'soon', '2.0.0', onError)).toBe('no_upgrade');
  expect(onError).toHaveBeenCalledTimes(1);
});
