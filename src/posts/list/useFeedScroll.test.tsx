import { render, waitFor } from '@testing-library/react';
import { IntlProvider } from '@/i18n/IntlProvider';
import { useFeedScroll } from '@/posts/list/useFeedScroll';
import { List } from '@/ui/lists/List';

function Feed({ onLoadMore }: { onLoadMore: () => void }) {
  const { onLayout, onContentSizeChange } = useFeedScroll(onLoadMore, true);
  return <List data={['a']} renderItem={() => null} onLayout={onLayout} onContentSizeChange={onContentSizeChange} />;
}

test('a list that opens with too few posts to fill it asks for more', async () => {
  const seen: { target: Element }[] = [];
  let tellSize = () => {};
  globalThis.ResizeObserver = class {
    constructor(callback: ResizeObserverCallback) {
      tellSize = () => Reflect.apply(callback, this, [seen]);
    }
    observe(target: Element) {
      seen.push({ target });
    }
    unobserve() {}
    disconnect() {}
  };
  // The list itself is the one that scrolls.
  Object.defineProperty(HTMLElement.prototype, 'offsetHeight', {
    get(this: HTMLElement) {
      return /auto|scroll/.test(getComputedStyle(this).overflowY) ? 800 : 50;
    },
  });
  const onLoadMore = jest.fn();
  render(
    <IntlProvider locale="en">
      <Feed onLoadMore={onLoadMore} />
    </IntlProvider>,
  );
  tellSize();
  await waitFor(() => expect(onLoadMore).toHaveBeenCalled());
});
