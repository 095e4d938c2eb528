import { act, fireEvent, render, screen } from '@testing-library/react-native';
import * as navigation from './index';
import { noteBackButton } from './quick-taps';

jest.setTimeout(30_000);

navigation.registerComponent('Screen', () => null);

/** Whether the screen takes a touch from what lies in it. */
const takes = (id: string, timestamp: number, target: object = {}, pageX = 20) =>
  fireEvent(screen.getByTestId(`screen-${id}`), 'startShouldSetResponderCapture', {
    target,
    nativeEvent: { timestamp, pageX, pageY: 700 },
  });

test('the second of two quick taps presses nothing on a screen that has come, or come back, in between', async () => {
  render(<navigation.NavigationRoot />);
  await act(() => navigation.setRoot({ stack: [{ name: 'Screen', id: 'Home' }] }));
  expect([takes('Home', 1000), takes('Home', 1200)]).toEqual([false, false]);
  await act(() => navigation.push('Home', { name: 'Screen', id: 'Detail' }));
  expect([takes('Detail', 1400), takes('Detail', 1500, {}, 200), takes('Detail', 2500)]).toEqual([true, false, false]);
  await act(() => navigation.pop('Detail'));
  expect(takes('Home', 2700)).toBe(true);

  // Two quick taps on the way back go back twice.
  const button = {};
  noteBackButton(button);
  await act(() => navigation.push('Home', { name: 'Screen', id: 'Detail' }));
  expect(takes('Detail', 4000, { parentElement: button })).toBe(false);
  await act(() => navigation.pop('Detail'));
  expect([takes('Home', 4200, button), takes('Home', 4400)]).toEqual([false, true]);
});
