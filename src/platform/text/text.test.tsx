import { act, fireEvent, render, screen } from '@testing-library/react';
import { Pressable } from 'react-native';
import { fontFace } from './font';
import { Text } from './index.web';

test('each style has its face', () => {
  const faces = [
    [{}, 'Roboto-Regular'],
    [{ fontWeight: 'normal', fontStyle: 'normal' }, 'Roboto-Regular'],
    [{ fontWeight: '100' }, 'Roboto-Thin'],
    [{ fontWeight: '200' }, 'Roboto-Light'],
    [{ fontWeight: '600' }, 'Roboto-Bold'],
    [{ fontWeight: 700, fontStyle: 'italic' }, 'Roboto-BoldItalic'],
    [{ fontWeight: '800' }, 'Roboto-Black'],
    [{ fontFamily: 'FiraSans-Regular', fontWeight: 'bold' }, undefined],
  ] as const;
  for (const [style, face] of faces) expect([style, fontFace(style)]).toEqual([style, face]);
});

test('a run keeps the font of the text around it and changes only what it names', () => {
  render(
    <Text testID="bold" style={[{ fontSize: 12 }, { fontWeight: 'bold' }]}>
      Bold <Text testID="plain">plain</Text> <Text testID="slanted" style={{ fontStyle: 'italic' }} />
      <Text testID="code" style={{ fontFamily: 'FiraSans-Regular' }}>
        <Text testID="in-code" style={{ fontWeight: 'bold' }} />
      </Text>
    </Text>,
  );
  const family = (id: string) => screen.getByTestId(id).style.fontFamily.split(',')[0];
  expect(['bold', 'plain', 'slanted', 'code', 'in-code'].map(family)).toEqual([
    'Roboto-Bold',
    '',
    'Roboto-BoldItalic',
    'FiraSans-Regular',
    'FiraSans-Regular',
  ]);
});

test('a long press of a link does not press it, nor the row below', () => {
  jest.useFakeTimers();
  const calls: string[] = [];
  render(
    <Text onPress={() => calls.push('row')} onLongPress={() => calls.push('row held')}>
      <Text testID="link" onPress={() => calls.push('link')} onLongPress={() => calls.push('link held')} />
    </Text>,
  );
  const link = screen.getByTestId('link');
  const press = (time: number) => {
    fireEvent.mouseDown(link, { button: 0, buttons: 1 });
    act(() => void jest.advanceTimersByTime(time));
    fireEvent.mouseUp(link, { button: 0 });
    fireEvent.click(link);
  };
  press(100);
  press(700);
  press(100);
  expect(calls).toEqual(['link', 'link held', 'link']);
  jest.useRealTimers();
});

test('the return key presses the link that has the focus, and nothing around it', () => {
  const calls: string[] = [];
  render(
    <Pressable onPress={() => calls.push('row')}>
      <Text>
        See <Text testID="link" accessibilityRole="link" onPress={() => calls.push('link')} />
      </Text>
    </Pressable>,
  );
  const link = screen.getByTestId('link');
  act(() => link.focus());
  expect(document.activeElement).toBe(link);
  for (const key of ['a', 'Enter']) {
    fireEvent.keyDown(link, { key });
    fireEvent.keyUp(link, { key });
  }
  expect(calls).toEqual(['link']);
});

test('a text that the browser has translated can still change', () => {
  const draw = (count: number) => (
    <Text testID="text">
      {count} new
      {count > 1 && ' messages'}
    </Text>
  );
  const { rerender } = render(draw(2));
  const walker = document.createTreeWalker(screen.getByTestId('text'), NodeFilter.SHOW_TEXT);
  const texts: Node[] = [];
  while (walker.nextNode()) texts.push(walker.currentNode);
  for (const text of texts) {
    const translated = document.createElement('font');
    translated.textContent = text.textContent?.toUpperCase() ?? '';
    text.parentNode?.replaceChild(translated, text);
  }
  rerender(draw(1));
  expect(screen.getByTestId('text').textContent).toBe('1 NEW');
});
