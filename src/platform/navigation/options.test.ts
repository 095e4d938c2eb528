import { mergeOptions } from './options';
import type { Options } from './types';

const icon = { uri: 'data:,', width: 24, height: 24, scale: 2 };

test('options merge key by key; lists and foreign records are replaced whole', () => {
  const passProps = { user: { id: 'u1' } };
  const base: Options = {
    topBar: { title: { text: 'Info', color: 'red' }, height: 0, rightButtons: [{ id: 'a' }, { id: 'b' }] },
  };
  const merged = mergeOptions(base, {
    topBar: { title: { text: 'New', component: { name: 'T', passProps } }, height: undefined, rightButtons: [] },
  });
  expect(merged).toEqual({
    topBar: {
      title: { text: 'New', color: 'red', component: { name: 'T', passProps } },
      height: 0,
      rightButtons: [],
    },
  });
  expect(merged.topBar?.title?.component?.passProps).toBe(passProps);
});

test('equal values give the same record back, so that nothing is drawn', () => {
  const buttons = () => [{ id: 'save', icon: { ...icon }, enabled: true }];
  const base: Options = { topBar: { rightButtons: buttons(), background: { color: '#fff' } } };
  expect(mergeOptions(base, { topBar: { rightButtons: buttons(), background: { color: '#fff' } } })).toBe(base);
  expect(mergeOptions(base, { topBar: { rightButtons: [{ id: 'save', icon, enabled: false }] } })).not.toBe(base);
});
