import { fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { IntlProvider } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { FormattedText } from './FormattedText';

test('draws elements where their placeholders stand', () => {
  const onPress = jest.fn();
  render(
    <IntlProvider locale="en">
      <FormattedText
        id="mobile.routes.register.tip"
        testID="tip"
        values={{
          terms: <FormattedText id="mobile.tos_link" onPress={onPress} />,
          policy: <FormattedText id="mobile.privacy_link" />,
        }}
      />
    </IntlProvider>,
  );
  expect(screen.getByTestId('tip').textContent).toBe(
    'By continuing you will accept Zarn’s Terms of Service and Privacy Policy',
  );
  fireEvent.click(screen.getByText('Terms of Service'));
  expect(onPress).toHaveBeenCalledTimes(1);
});

test('another locale redraws the screen and keeps its state', () => {
  function Counter() {
    const [count, setCount] = useState(0);
    return (
      <Text testID="screen" onPress={() => setCount(count + 1)}>
        <FormattedText id="mobile.routes.login" /> {count}
      </Text>
    );
  }
  const tree = (locale: string) => (
    <IntlProvider locale={locale}>
      <Counter />
    </IntlProvider>
  );
  const { rerender } = render(tree('mn'));
  fireEvent.click(screen.getByTestId('screen'));
  expect(screen.getByTestId('screen').textContent).toBe('Нэвтрэх 1');
  rerender(tree('en'));
  expect(screen.getByTestId('screen').textContent).toBe('Login 1');
});
