import type { ReactNode } from 'react';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { changeOpacity } from '@/ui/theme/theme';

/** Explains a setting. */
export function SettingsHint({ children }: { children: ReactNode }) {
  const { textHighlighted } = useSelector(getTheme).colors;
  return (
    <Text style={{ fontSize: 12, lineHeight: 18, marginTop: 8, color: changeOpacity(textHighlighted, 0.6) }}>
      {children}
    </Text>
  );
}
