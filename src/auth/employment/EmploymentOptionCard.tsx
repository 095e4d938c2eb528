import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { CachedImage } from '@/platform/image';
import { Text } from '@/platform/text';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type EmploymentOptionCardProps = { label: string; imageUri?: string; isActive: boolean; onPress: () => void };

/** An answer with a picture. */
export function EmploymentOptionCard({ label, imageUri, isActive, onPress }: EmploymentOptionCardProps) {
  const theme = useSelector(getTheme);
  const { absoluteLight, textHighlighted } = theme.colors;
  const style = getStyleSheet(theme);
  return (
    <Touchable
      accessibilityRole="radio"
      accessibilityLabel={label}
      aria-checked={isActive}
      activeOpacity={0.85}
      onPress={onPress}
      style={[style.card, isActive && style.active]}
    >
      {imageUri ? <CachedImage source={{ uri: imageUri }} style={[style.picture, isActive && { opacity: 1 }]} /> : null}
      <View style={{ opacity: isActive ? 1 : 0 }}>
        <AmbrellIcon name="check-circle-filled" size={24} color={absoluteLight} />
      </View>
      <Text numberOfLines={2} style={[style.label, { color: isActive ? absoluteLight : textHighlighted }]}>
        {label}
      </Text>
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  card: {
    flex: 1,
    height: 84,
    marginVertical: 4,
    padding: 8,
    borderRadius: 4,
    justifyContent: 'space-between',
    backgroundColor: colors.layoutTop,
  },
  active: { backgroundColor: colors.primaryMain },
  picture: { position: 'absolute', right: 8, bottom: 8, width: 64, height: 64, opacity: 0.5 },
  label: { ...Typography.Micro, fontWeight: '700' },
}));
