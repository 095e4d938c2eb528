import { act, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { legacy_createStore } from 'redux';
import { RelativeTime } from '@/board/RelativeTime';
import { themes } from '@/entities/preferences/theme';
import { IntlProvider } from '@/i18n/IntlProvider';
import { completeState } from '@/store/root-reducer';

test('whoever comes back to the app, or never leaves it, sees the age that a post has by then', () => {
  jest.useFakeTimers({ now: new Date(2026, 2, 10, 12) });
  const { container } = render(
    <Provider store={legacy_createStore(() => completeState({}))}>
      <IntlProvider locale="en">
        <RelativeTime value={Date.now()} theme={themes.default} />
      </IntlProvider>
    </Provider>,
  );
  expect(container.textContent).toBe('Just Now');
  jest.setSystemTime(new Date(2026, 2, 10, 17));
  act(() => void document.dispatchEvent(new Event('visibilitychange')));
  expect(container.textContent).toBe('5h ');
  act(() => jest.advanceTimersByTime(60 * 60 * 1000));
  expect(container.textContent).toBe('6h ');
});
