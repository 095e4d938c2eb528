import { batchActions, enableBatching } from '@/client/actions/batch';
import { bindClientFunc, setEndSession } from '@/client/actions/helpers';
import type { AnyAction, Dispatch, GetState } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { ClientError } from '@/client/rest/client-error';
import { EventEmitter } from '@/common/events';
import type { StoreState } from '@/store/state';

/** Runs an action and gives what it dispatched and what it answered. */
async function run<R>(thunk: (dispatch: Dispatch, getState: GetState) => Promise<R>, currentUserId = 'me') {
  const actions: AnyAction[] = [];
  const getState = () => ({ entities: { users: { currentUserId } } }) as StoreState;
  const dispatch: Dispatch = <T>(given: T | ((dispatch: Dispatch, getState: GetState) => T)) => {
    if (given instanceof Function) return given(dispatch, getState);
    actions.push(given as AnyAction);
    return given;
  };
  return { result: await thunk(dispatch, getState), actions };
}

const failing = (status_code: number, url = 'http://s/api/v4/x', server_error_id?: string) =>
  bindClientFunc({
    clientFunc: async () => {
      throw new ClientError('http://s', { message: 'No.', status_code, url, server_error_id });
    },
    onFailure: 'X_FAILURE',
  });

test('a success type that ends a request carries nothing, the others the answer', async () => {
  const action = bindClientFunc({
    clientFunc: async (id: string) => [id],
    onRequest: 'GET_X_REQUEST',
    onSuccess: ['SUPPORTED_TIMEZONES_RECEIVED', 'GET_X_SUCCESS'],
    params: ['a'],
  });
  expect(await run(action)).toEqual({
    result: { data: ['a'] },
    actions: [
      { type: 'GET_X_REQUEST', data: null },
      { type: 'SUPPORTED_TIMEZONES_RECEIVED', data: ['a'] },
      { type: 'GET_X_SUCCESS', data: null },
    ],
  });
});

test('a failure is logged, announced, stored and answered', async () => {
  const heard = jest.fn();
  const off = EventEmitter.on('LOG_ERROR', heard);
  const { result, actions } = await run(failing(403, 'http://s/api/v4/users?t=secret', 'api.no'));
  off();

  expect(result.error?.message).toBe('No.');
  expect(heard).toHaveBeenCalledWith(result.error);
  expect(actions[0]).toMatchObject({
    type: 'LOG_ERROR',
    displayable: false,
    error: { name: 'ClientError', message: 'No.', status_code: 403, server_error_id: 'api.no' },
  });
  expect(actions[1]).toMatchObject({ meta: { batch: true }, payload: [{ type: 'X_FAILURE', error: result.error }] });
  expect(JSON.stringify(actions[0])).not.toContain('secret');
});

test.each([
  ['a lost session', failing(401), 'me', ''],
  ['a refused sign-in', failing(401, 'http://s/api/v4/users/login'), 'me', 'token'],
  ['nobody signed in', failing(401), '', 'token'],
  ['another refusal', failing(403), 'me', 'token'],
])('after %s the token is right', async (_name, action, user, token) => {
  Client4.setToken('token');
  const { actions } = await run(action, user);
  expect(Client4.getToken()).toBe(token);
  expect(actions.some(({ type }) => type === 'LOGOUT_SUCCESS')).toBe(token === '');
});

test('the app can end a lost session its own way', async () => {
  const endSession = jest.fn();
  setEndSession(endSession);
  const { result } = await run(failing(401));
  expect(endSession).toHaveBeenCalledWith(result.error, expect.any(Function), expect.any(Function));
});

test('a batch in a batch is reduced in its place', () => {
  const reducer = enableBatching((state: string | undefined = '', action: AnyAction) => state + action.type[0]);
  const inner = batchActions([{ type: 'B_REQUEST' }, { type: 'C_REQUEST' }]);
  expect(reducer('', batchActions([{ type: 'A_REQUEST' }, inner, { type: 'D_REQUEST' }], 'NAMED'))).toBe('ABCD');
  expect(reducer('x', batchActions([]))).toBe('x');
});
