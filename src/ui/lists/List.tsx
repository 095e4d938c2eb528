import type { Ref } from 'react';
import { type FlatListProps, type ScrollViewProps, SectionList, type SectionListProps } from 'react-native';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import { FlatList, RefreshControl, useScrollProps } from '@/platform/lists';
import { inBrowser } from '@/ui/touch/environment';

type Refreshing = {
  refreshing?: boolean;
  /** Lets the user pull the list to load it anew. */
  onRefresh?: () => void;
  refreshColor?: string;
  /** The height of what lies over the start of the list. */
  refreshOffset?: number;
  inverted?: boolean | null;
};

export type ListProps<T> = Omit<FlatListProps<T>, 'refreshControl' | 'refreshing' | 'onRefresh'> &
  Refreshing & { ref?: Ref<FlatList<T>> };

export type SectionedListProps<T, S> = Omit<SectionListProps<T, S>, 'refreshControl' | 'refreshing' | 'onRefresh'> &
  Refreshing & { ref?: Ref<SectionList<T, S>> };

function useRefreshControl({ refreshing = false, onRefresh, refreshColor, refreshOffset, inverted }: Refreshing) {
  const label = useIntl().formatMessage({ id: 'mobile.post.retry' });
  return (
    onRefresh && (
      <RefreshControl
        refreshing={refreshing}
        onRefresh={onRefresh}
        tintColor={refreshColor}
        label={label}
        inverted={inverted === true}
        progressViewOffset={refreshOffset}
      />
    )
  );
}

/**
 * At each scroll the browser's toolkit would take the keyboard away, also when the list only gets shorter while somebody
 * types what they look for. There a finger has to move.
 */
function withDismissal<T extends object>(props: T): T {
  const { keyboardDismissMode }: ScrollViewProps = props;
  const isOnDrag = inBrowser && keyboardDismissMode === 'on-drag';
  return isOnDrag ? { ...props, keyboardDismissMode: 'none', onTouchMove: dismiss } : props;
}

/** Every long list of the app. It draws only the rows near the window, and only those that have changed. */
export function List<T>({ refreshing, onRefresh, refreshColor, refreshOffset, ref, ...props }: ListProps<T>) {
  return (
    <FlatList
      {...useScrollProps(withDismissal(props))}
      ref={ref}
      refreshControl={useRefreshControl({
        refreshing,
        onRefresh,
        refreshColor,
        refreshOffset,
        inverted: props.inverted,
      })}
    />
  );
}

/** The same with titles between the rows. */
export function SectionedList<T, S>(given: SectionedListProps<T, S>) {
  const { refreshing, onRefresh, refreshColor, refreshOffset, ref, ...props } = given;
  return (
    <SectionList
      {...useScrollProps(withDismissal(props))}
      ref={ref}
      refreshControl={useRefreshControl({ refreshing, onRefresh, refreshColor, refreshOffset })}
    />
  );
}
