import { StoreHolder } from '@/common/store-holder';
import { alert } from '@/platform/alert';
import { restart } from '@/platform/hotUpdate';
import { JavascriptAndNativeErrorHandler } from '@/shell/reports/error-handling';
import { completeState } from '@/store/root-reducer';

jest.mock('@/platform/alert', () => ({ alert: jest.fn(), toast: jest.fn() }));
jest.mock('@/platform/hotUpdate', () => ({ restart: jest.fn() }));

test('only a fatal error ends the connection and offers a fresh start', async () => {
  const dispatch = jest.fn();
  const flush = jest.fn(async () => {});
  const store = { dispatch, subscribe: jest.fn(), getState: () => completeState({}) };
  Object.assign(StoreHolder, { store, persistor: { flush } });

  JavascriptAndNativeErrorHandler.errorHandler(new Error('A small one'), false, store);
  expect([alert, dispatch].map((call) => jest.mocked(call).mock.calls)).toEqual([[], []]);

  JavascriptAndNativeErrorHandler.errorHandler(new Error('A big one'), true, store);
  expect(dispatch).toHaveBeenCalledWith(expect.objectContaining({ type: 'WEBSOCKET_CLOSED' }));
  const [title, , buttons] = jest.mocked(alert).mock.calls[0] ?? [];
  expect(title).toBe('Unexpected error occurred');
  buttons?.[0]?.onPress?.();
  await new Promise((resolve) => setTimeout(resolve));
  expect([flush, restart].map((call) => jest.mocked(call).mock.calls.length)).toEqual([1, 1]);
});
