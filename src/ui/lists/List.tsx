import type { Ref } from 'react';
import { type FlatListProps, SectionList, type SectionListProps } from 'react-native';
import { useIntl } from '@/i18n/IntlProvider';
import { FlatList, RefreshControl, useScrollProps } from '@/platform/lists';

type Refreshing = {
  refreshing?: boolean;
  /** Lets the user pull the list to load it anew. */
  onRefresh?: () => void;
  refreshColor?: string;
  /** The height of what lies over the start of the list. */
  refreshOffset?: number;
};

export type ListProps<T> = Omit<FlatListProps<T>, 'refreshControl' | 'refreshing' | 'onRefresh'> &
  Refreshing & { ref?: Ref<FlatList<T>> };

export type SectionedListProps<T, S> = Omit<SectionListProps<T, S>, 'refreshControl' | 'refreshing' | 'onRefresh'> &
  Refreshing & { ref?: Ref<SectionList<T, S>> };

function useRefreshControl({ refreshing = false, onRefresh, refreshColor, refreshOffset }: Refreshing) {
  const label = useIntl().formatMessage({ id: 'mobile.post.retry' });
  return (
    onRefresh && (
      <RefreshControl
        refreshing={refreshing}
        onRefresh={onRefresh}
        tintColor={refreshColor}
        label={label}
        progressViewOffset={refreshOffset}
      />
    )
  );
}

/** Every long list of the app. It draws only the rows near the window, and only those that have changed. */
export function List<T>({ refreshing, onRefresh, refreshColor, refreshOffset, ref, ...props }: ListProps<T>) {
  return (
    <FlatList
      {...useScrollProps(props)}
      ref={ref}
      refreshControl={useRefreshControl({ refreshing, onRefresh, refreshColor, refreshOffset })}
    />
  );
}

/** The same with titles between the rows. */
export function SectionedList<T, S>(given: SectionedListProps<T, S>) {
  const { refreshing, onRefresh, refreshColor, refreshOffset, ref, ...props } = given;
  return (
    <SectionList
      {...useScrollProps(props)}
      ref={ref}
      refreshControl={useRefreshControl({ refreshing, onRefresh, refreshColor, refreshOffset })}
    />
  );
}
