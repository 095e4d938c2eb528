import { RefreshControl as NativeRefreshControl, type View } from 'react-native';
import type { RefreshControlProps } from './types';

export { FlatList } from 'react-native';

export function RefreshControl({ tintColor, label: _label, inverted: _inverted, ...props }: RefreshControlProps) {
  // A ScrollView hands its own style and content on to this element.
  return <NativeRefreshControl {...props} tintColor={tintColor} colors={tintColor ? [tintColor] : undefined} />;
}

/** Rows have no place here before they are seen. */
export function openAt(_row: View | null): void {}

export function useScrollProps<T extends object>(props: T): T {
  return props;
}
