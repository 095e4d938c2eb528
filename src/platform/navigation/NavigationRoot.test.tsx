import { act, render } from '@testing-library/react';
import { useEffect, useState } from 'react';
import * as navigation from './index';
import type { ScreenInput } from './types';

const log: string[] = [];

function Screen({ componentId }: ScreenInput) {
  const [kept, keep] = useState('empty');
  useEffect(() => {
    keep('filled');
    log.push(`mounts ${componentId}`);
    return () => void log.push(`unmounts ${componentId}`);
  }, [componentId]);
  navigation.useScreen({
    screenDidAppear: () => log.push(`appears ${componentId}`),
    screenDidDisappear: () => log.push(`disappears ${componentId} ${kept}`),
  });
  // Screens colour their bars while they are drawn.
  navigation.mergeOptions(componentId, { topBar: { background: { color: 'red' } } });
  return null;
}

const done = (command: Promise<void>, name: string) =>
  act(() =>
    command.then(
      () => void log.push(`${name} done`),
      (error: { code: string }) => void log.push(`${name} ${error.code}`),
    ),
  );

navigation.registerComponent('Screen', Screen);

beforeEach(async () => {
  log.length = 0;
  const launched = navigation.onAppLaunched(() => log.push('launched'));
  render(<navigation.NavigationRoot />);
  launched.remove();
  await done(navigation.setRoot({ stack: [{ name: 'Screen', id: 'Home' }] }), 'root');
});

test('a screen is told in order, and the command ends when the old one is gone', async () => {
  expect(log.splice(0)).toEqual(['launched', 'mounts Home', 'appears Home', 'root done']);

  await done(navigation.push('Home', { name: 'Screen', id: 'Detail' }), 'push');
  expect(log.splice(0)).toEqual(['mounts Detail', 'disappears Home filled', 'appears Detail', 'push done']);

  await done(navigation.pop('Detail'), 'pop');
  expect(log.splice(0)).toEqual(['disappears Detail filled', 'appears Home', 'unmounts Detail', 'pop done']);

  // Both are given in one call: the second meets the screen below the first.
  const modal = navigation.showModal({ stack: [{ name: 'Screen', id: 'Modal' }] });
  const closed = navigation.dismissModal('Modal');
  await done(Promise.all([modal, closed, navigation.push('Home', { name: 'Screen', id: 'Next' })]).then(), 'all');
  expect(navigation.testing.ids()).toEqual(['Next']);
  expect(log.splice(0).at(-1)).toBe('all done');
  await done(navigation.popToRoot('Next'), 'home');
});

test('a screen holds its place while its code is on the way, and leaves again when it fails', async () => {
  let answer = (_works: boolean) => {};
  navigation.setLazyRegistrator((name) =>
    name === 'Lazy'
      ? new Promise((resolve, reject) => {
          answer = (works) => (works ? resolve({ component: Screen }) : reject(new Error('offline')));
        })
      : undefined,
  );
  jest.spyOn(console, 'warn').mockImplementation();
  log.length = 0;

  await done(navigation.push('Home', { name: 'Unknown' }), 'unknown');
  const failing = navigation.push('Home', { name: 'Lazy', id: 'Lazy' });
  expect(navigation.testing.ids()).toEqual(['Lazy']);
  answer(false);
  await done(failing, 'first');
  expect(navigation.testing.ids()).toEqual(['Home']);

  const coming = navigation.push('Home', { name: 'Lazy', id: 'Lazy' });
  await act(async () => {});
  answer(true);
  await done(coming, 'second');
  expect(log).toEqual([
    'unknown missing',
    'disappears Home filled',
    'appears Home',
    'first network',
    'disappears Home filled',
    'mounts Lazy',
    'appears Lazy',
    'second done',
  ]);
});
