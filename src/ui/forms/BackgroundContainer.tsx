import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';

/** Gives a screen the page colour of the theme. */
export function BackgroundContainer({ backgroundColor, children }: { backgroundColor?: string; children: ReactNode }) {
  const { layoutTop } = useSelector(getTheme).colors;
  return <View style={{ flex: 1, backgroundColor: backgroundColor || layoutTop }}>{children}</View>;
}
