import { act, renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { combineReducers, legacy_createStore } from 'redux';
import { GeneralTypes } from '@/client/action-types/general';
import { websocket } from '@/store/reducers/websocket';
import { useLoadOnce } from '@/ui/screens/useLoadOnce';

test('a new connection loads only what could not be loaded', async () => {
  const store = legacy_createStore(combineReducers({ websocket }));
  const answers = [false, true, false, true];
  const load = jest.fn(async () => answers.shift() ?? false);
  const { result } = await act(async () =>
    renderHook(() => useLoadOnce(load), {
      wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
    }),
  );
  let timestamp = 0;
  const connectAgain = () =>
    act(async () => {
      store.dispatch({ type: GeneralTypes.WEBSOCKET_CLOSED, timestamp });
      store.dispatch({ type: GeneralTypes.WEBSOCKET_SUCCESS, timestamp: ++timestamp });
    });
  expect(load).toHaveBeenCalledTimes(1);
  await connectAgain();
  expect(load).toHaveBeenCalledTimes(2);
  await connectAgain();
  expect(load).toHaveBeenCalledTimes(2);

  await act(result.current);
  await connectAgain();
  await connectAgain();
  expect(load).toHaveBeenCalledTimes(4);
});
