import { confirmSignOut, unsentReviews } from '@/shell/session/lost-session';
import { completeState } from '@/store/root-reducer';

const mockAlert = jest.fn();
jest.mock('@/platform/alert', () => ({ alert: (...args: unknown[]) => mockAlert(...args) }));

test('a review that was not sent is shown before a sign-out takes it away', async () => {
  const state = completeState({});
  expect(await confirmSignOut()(jest.fn(), () => state)).toBe(true);
  unsentReviews.current.set('oskelle', { title: 'Loud but fun', description: '' });
  void confirmSignOut()(jest.fn(), () => state);
  await Promise.resolve();
  await Promise.resolve();
  expect(mockAlert).toHaveBeenCalledWith('Are you sure?', expect.stringContaining('Loud but fun'), expect.anything());
});
