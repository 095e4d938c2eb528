import { FormattedError } from '@/common/errors';
import { errors } from '@/store/reducers/errors';
import { requests } from '@/store/reducers/requests/requests';
import { websocket } from '@/store/reducers/websocket';
import { replay } from '@/testing/replay';

test('the times of the connection move only when it opens or closes', () => {
  const state = replay(websocket, [
    { type: 'WEBSOCKET_SUCCESS', timestamp: 1 },
    { type: 'WEBSOCKET_SUCCESS', timestamp: 2 },
    { type: 'WEBSOCKET_CLOSED', timestamp: 3 },
    { type: 'WEBSOCKET_FAILURE', timestamp: 4 },
  ]);
  expect(state).toEqual({ connected: false, lastConnectAt: 1, lastDisconnectAt: 3 });
});

test('a request keeps its last error until the new attempt has ended', () => {
  const failed = replay(requests, [{ type: 'LOGIN_FAILURE', error: 'no' }]);
  const again = replay(requests, [{ type: 'LOGIN_REQUEST' }], failed);
  expect(again.users.login).toEqual({ status: 'started', error: 'no' });
  expect(replay(requests, [{ type: 'LOGIN_SUCCESS' }], again).users.login).toEqual({ status: 'success', error: null });
  expect(again.teams).toBe(failed.teams);
});

test('signing out ends its own request and resets the ones of signing in', () => {
  const { users } = replay(requests, [
    { type: 'LOGIN_FAILURE', error: 'no' },
    { type: 'LOGOUT_REQUEST' },
    { type: 'LOGOUT_SUCCESS' },
  ]);
  expect([users.login, users.logout]).toEqual([
    { status: 'not_started', error: null },
    { status: 'success', error: null },
  ]);
});

test('the error of an upload is kept as plain data', () => {
  const error = (thrown: unknown) =>
    replay(requests, [{ type: 'UPLOAD_FILES_FAILURE', error: thrown }]).files.uploadFiles.error;
  expect(error(new TypeError('broken'))).toBe('TypeError: broken');
  expect(error(new FormattedError('id', 'Text'))).toEqual({ intl: { id: 'id', defaultMessage: 'Text', values: {} } });
});

test('logged errors are dated and can be dismissed one by one', () => {
  const log = (message: string) => ({ type: 'LOG_ERROR', displayable: false, error: { message } });
  const logged = replay(errors, [log('one'), log('two')]);
  expect(logged[1]?.date).toMatch(/^\w{3}, \d\d \w{3} \d{4} \d\d:\d\d:\d\d GMT$/);
  const left = replay(errors, [{ type: 'DISMISS_ERROR', index: 0 }], logged);
  expect(left.map(({ error }) => error.message)).toEqual(['two']);
});
