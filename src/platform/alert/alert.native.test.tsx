import { Alert } from 'react-native';
import { alert } from './index';

test('the second of two quick taps answers no question that has just come', () => {
  const shown = jest.spyOn(Alert, 'alert').mockImplementation();
  const clock = jest.spyOn(performance, 'now').mockReturnValue(1000);
  const leave = jest.fn();
  const press = () => shown.mock.lastCall?.[2]?.[0]?.onPress?.();
  alert('Leave the channel?', '', [{ text: 'Yes', onPress: leave }]);
  clock.mockReturnValue(1200);
  press();
  expect([shown.mock.calls.length, leave.mock.calls.length]).toEqual([2, 0]);
  clock.mockReturnValue(2200);
  press();
  expect([shown.mock.calls.length, leave.mock.calls.length]).toEqual([2, 1]);
});
