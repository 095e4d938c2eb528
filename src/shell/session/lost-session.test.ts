import { confirmSignOut, unsavedEdits, unsentReviews } from '@/shell/session/lost-session';
import { completeState } from '@/store/root-reducer';

const mockAlert = jest.fn();
jest.mock('@/platform/alert', () => ({ alert: (...args: unknown[]) => mockAlert(...args) }));

test('what was written beside messages is shown before a sign-out takes it away', async () => {
  const state = completeState({});
  expect(await confirmSignOut()(jest.fn(), () => state)).toBe(true);
  unsentReviews.current.set('oskelle', { title: 'Loud but fun', description: '' });
  unsavedEdits.current.set('plan', 'At noon, not at nine');
  void confirmSignOut()(jest.fn(), () => state);
  await Promise.resolve();
  await Promise.resolve();
  expect(mockAlert).toHaveBeenCalledWith(
    'Are you sure?',
    expect.stringContaining('Loud but fun\n\nAt noon, not at nine'),
    expect.anything(),
  );
});
