import { memo } from 'react';
import { Image, type ImageSourcePropType, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { Theme } from '@/entities/preferences/theme';
import { AppIcon } from '@/ui/icons/AppIcon';
import { changeOpacity } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type KeyboardToolbarButtonProps = {
  onPress: () => void;
  theme: Theme;
  accessibilityLabel?: string;
  /** The custom keyboard that it stands for is shown. */
  isActive?: boolean;
} & (
  | { iconType: 'image'; iconName: ImageSourcePropType }
  | { iconType?: string; iconName?: string; containerStyle?: StyleProp<ViewStyle> }
);

const isPicture = (name: KeyboardToolbarButtonProps['iconName']): name is ImageSourcePropType =>
  name !== undefined && typeof name !== 'string';

/** A picture or a glyph in the composer's toolbar. */
export const KeyboardToolbarButton = memo(function KeyboardToolbarButton(props: KeyboardToolbarButtonProps) {
  const { onPress, theme, isActive, accessibilityLabel, iconName = 'keyboard', iconType = 'material' } = props;
  const containerStyle = 'containerStyle' in props ? props.containerStyle : undefined;
  return (
    <Touchable
      onPress={onPress}
      accessibilityLabel={accessibilityLabel}
      accessibilityState={{ selected: isActive }}
      aria-pressed={isActive}
      style={[styles.button, containerStyle]}
    >
      <View style={styles.circle}>
        {isPicture(iconName) ? (
          <Image source={iconName} resizeMode="contain" style={styles.picture} />
        ) : (
          <AppIcon
            name={iconName}
            type={iconType}
            size={20}
            style={{ color: changeOpacity(theme.colors.textHighlighted, 0.5) }}
          />
        )}
      </View>
    </Touchable>
  );
});

const styles = StyleSheet.create({
  button: { padding: 6, alignItems: 'center', justifyContent: 'center' },
  circle: { width: 28, height: 28, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
  picture: { width: 22, height: 22 },
});
