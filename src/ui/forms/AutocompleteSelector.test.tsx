import { act, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { legacy_createStore } from 'redux';
import { goToScreen } from '@/shell/navigation/navigation';
import { appReducers, createReducer, serviceReducers } from '@/store/root-reducer';
import { makeUser } from '@/testing/fixtures';
import { AutocompleteSelector, type AutocompleteSelectorProps } from './AutocompleteSelector';

jest.mock('@/shell/navigation/navigation', () => ({ goToScreen: jest.fn(async () => {}) }));

test('the newest choice shows, whether it was made in the field or elsewhere', () => {
  const store = legacy_createStore(createReducer(serviceReducers, appReducers));
  const onSelected = jest.fn();
  const draw = (props: Partial<AutocompleteSelectorProps> = {}) => (
    <Provider store={store}>
      <AutocompleteSelector placeholder="Who" dataSource="users" onSelected={onSelected} {...props} />
    </Provider>
  );
  const { rerender } = render(draw());
  screen.getByText('Who');

  fireEvent.click(screen.getByTestId('autocomplete-selector'));
  expect(goToScreen).toHaveBeenCalledWith('SelectorScreen', 'Who');
  const { dataSource, onSelect } = store.getState().views.post.selectedMenuAction;
  expect(dataSource).toBe('users');
  act(() => onSelect?.(makeUser('ann')));
  expect(onSelected).toHaveBeenCalledWith({ text: 'ann', value: 'ann' });
  screen.getByText('ann');

  rerender(draw({ selected: { text: 'ben', value: 'ben' } }));
  screen.getByText('ben');
  rerender(draw());
  screen.getByText('Who');
});
