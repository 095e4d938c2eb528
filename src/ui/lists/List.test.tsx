import { fireEvent, render, screen } from '@testing-library/react';
import { TextInput } from 'react-native';
import { IntlProvider } from '@/i18n/IntlProvider';
import { List } from '@/ui/lists/List';

test('only a finger that moves the list takes the focus from the search field', () => {
  render(
    <IntlProvider locale="en">
      <TextInput testID="search" />
      <List testID="rows" data={['one']} renderItem={() => null} keyboardDismissMode="on-drag" />
    </IntlProvider>,
  );
  const [search, rows] = [screen.getByTestId('search'), screen.getByTestId('rows')];
  search.focus();
  fireEvent.scroll(rows);
  expect(document.activeElement).toBe(search);
  const finger = { identifier: 0, target: rows, force: 1 };
  const touch = { touches: [finger], changedTouches: [finger] };
  fireEvent.touchStart(rows, touch);
  expect(document.activeElement).toBe(search);
  fireEvent.touchMove(rows, touch);
  expect(document.activeElement).toBe(document.body);
});
