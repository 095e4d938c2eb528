import { memo } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';

export type DividerProps = { color?: string; height?: number };

export const Divider = memo(function Divider({ color, height = 1 }: DividerProps) {
  const { layoutBottom } = useSelector(getTheme).colors;
  // In a column the line may neither grow with the free space nor shrink away.
  const size = { height, minHeight: height, maxHeight: height };
  return <View style={{ flex: 1, width: '100%', backgroundColor: color || layoutBottom, ...size }} />;
});
