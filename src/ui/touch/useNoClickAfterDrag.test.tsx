import { fireEvent, render } from '@testing-library/react';
import { View } from 'react-native';
import { useNoClickAfterDrag } from '@/ui/touch/useNoClickAfterDrag';

test('a sheet that opens under a finger is not pressed when the finger leaves', () => {
  const press = jest.fn();
  function Sheet() {
    const { layer } = useNoClickAfterDrag();
    const button: object = { onClick: press };
    return (
      <View ref={layer}>
        <View testID="option" {...button} />
      </View>
    );
  }
  const option = render(<Sheet />).getByTestId('option');
  fireEvent.click(option, { detail: 1 });
  expect(press).not.toHaveBeenCalled();
  // By key, then by the next finger.
  fireEvent.click(option, { detail: 0 });
  fireEvent.pointerDown(option);
  fireEvent.click(option, { detail: 1 });
  expect(press).toHaveBeenCalledTimes(2);
});
