import { render, waitFor } from '@testing-library/react';
import { createRef } from 'react';
import { Text, VirtualizedList } from 'react-native';

test('the toolkit still has what the lists take from it beside its types', async () => {
  let tellSize: (entries: { target: Element }[]) => void = () => {};
  const seen: { target: Element }[] = [];
  globalThis.ResizeObserver = class {
    constructor(callback: ResizeObserverCallback) {
      tellSize = (entries) => Reflect.apply(callback, this, [entries]);
    }
    observe(target: Element) {
      seen.push({ target });
    }
    unobserve() {}
    disconnect() {}
  };
  Object.defineProperty(HTMLElement.prototype, 'offsetHeight', { value: 50 });
  const onLayout = jest.fn();
  const list = createRef<VirtualizedList<string>>();
  render(
    <VirtualizedList
      ref={list}
      data={['a']}
      getItem={(rows, index) => rows[index]}
      getItemCount={(rows) => rows.length}
      keyExtractor={(row) => row}
      onLayout={onLayout}
      renderItem={({ item }) => <Text>{item}</Text>}
    />,
  );
  tellSize(seen);
  await waitFor(() =>
    expect(list.current).toMatchObject({
      _frames: { a: { index: 0, offset: 0, length: 50 } },
      _averageCellLength: 50,
      state: { cellsAroundViewport: { first: 0, last: 0 } },
    }),
  );
  expect(onLayout.mock.lastCall[0].nativeEvent.target).toBeInstanceOf(HTMLElement);
  expect(VirtualizedList).toHaveProperty('getDerivedStateFromProps');
});
