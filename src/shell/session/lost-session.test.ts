import { getReviewKey } from '@/shell/chat/drafts';
import { confirmSignOut } from '@/shell/session/lost-session';
import { completeState } from '@/store/root-reducer';

const mockAlert = jest.fn();
jest.mock('@/platform/alert', () => ({ alert: (...args: unknown[]) => mockAlert(...args) }));

test('what was written beside messages is shown before a sign-out takes it away', async () => {
  expect(await confirmSignOut()(jest.fn(), () => completeState({}))).toBe(true);
  const files = [{ clientId: 'a', localPath: '', name: 'plan.pdf' }];
  const drafts = { general: { draft: '', cursorPosition: 0, files } };
  const review = { draft: '', cursorPosition: 0, files: [], bulletin: { title: 'Loud but fun' } };
  const edit = { draft: 'At noon, not at nine', cursorPosition: 0, files: [] };
  const beside = { [getReviewKey('oskelle')]: review, 'edit-plan-0': edit };
  const state = completeState({ views: { channel: { drafts }, thread: { drafts: beside } } });
  void confirmSignOut()(jest.fn(), () => state);
  await Promise.resolve();
  await Promise.resolve();
  expect(mockAlert).toHaveBeenCalledWith(
    'Are you sure?',
    expect.stringContaining('plan.pdf\n\nLoud but fun\n\nAt noon, not at nine'),
    expect.anything(),
  );
});
