import { View } from 'react-native';
import type { Theme } from '@/entities/preferences/theme';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';

export type CheckMarkProps = { isActive?: boolean; fontSize?: number; theme: Theme };

export function CheckMark({ isActive = false, fontSize = 22, theme }: CheckMarkProps) {
  if (isActive) return <AmbrellIcon name="check-circle-filled" size={fontSize} color={theme.colors.primaryMain} />;
  return (
    <View
      style={{
        width: fontSize,
        height: fontSize,
        borderRadius: Math.round(fontSize / 2),
        backgroundColor: theme.colors.layoutDivider,
      }}
    />
  );
}
