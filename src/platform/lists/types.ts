import type { ComponentType } from 'react';
import type { Fn } from '../common';

export type RefreshControlProps = { refreshing: boolean; onRefresh?: Fn; tintColor?: string; label: string };

export type ListsModule = {
  RefreshControl: ComponentType<RefreshControlProps>;
  /** A hook. Spread its answer into a FlatList, SectionList or ScrollView. */
  useScrollProps<T extends object>(props: T): T;
};
