import type { ComponentType } from 'react';
import type { FlatList, View } from 'react-native';
import type { Fn } from '../common';

export type RefreshControlProps = {
  refreshing: boolean;
  onRefresh?: Fn;
  tintColor?: string;
  label: string;
  /** The list is turned upside down and starts at the bottom. */
  inverted?: boolean;
  /** How far below the edge the indicator stands, for lists that begin under something else. */
  progressViewOffset?: number;
};

export type ListsModule = {
  /** Keeps what is being read in its place, however many rows come in front of it. */
  FlatList: typeof FlatList;
  RefreshControl: ComponentType<RefreshControlProps>;
  /** The `ref` of a view in an inverted list that shall open there: it is at the upper edge before anything is painted. */
  openAt(row: View | null): void;
  /** A hook. Spread its answer into a FlatList, SectionList or ScrollView. */
  useScrollProps<T extends object>(props: T): T;
};
