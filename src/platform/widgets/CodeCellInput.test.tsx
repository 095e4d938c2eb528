import { fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { CodeCellInput } from './CodeCellInput';

test('takes the digits of a pasted text and tells once when all cells are filled', () => {
  const filled: string[] = [];
  function Form() {
    const [code, setCode] = useState('');
    return (
      <CodeCellInput testID="code" value={code} cells={6} onChange={setCode} onFilled={(text) => filled.push(text)} />
    );
  }
  render(<Form />);
  const type = (value: string) => fireEvent.change(screen.getByTestId('code'), { target: { value } });
  type('Code: 12');
  expect(screen.getByTestId('code')).toHaveProperty('value', '12');
  expect(filled).toEqual([]);
  type('123 456 789');
  type('123456x');
  expect(filled).toEqual(['123456']);
  type('１２');
  type('１２３４５６');
  expect(filled).toEqual(['123456', '123456']);
});
