import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';

/** The title at the upper edge of a sheet. */
export function SheetHeader({ title }: { title: string }) {
  const { slideUpPanelHeaderContainer, headerV2 } = globalStylesWithTheme(useSelector(getTheme));
  return (
    <View style={slideUpPanelHeaderContainer}>
      <Text accessibilityRole="header" style={headerV2}>
        {title}
      </Text>
    </View>
  );
}
