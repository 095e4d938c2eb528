import { Image, View } from 'react-native';
import type { Theme } from '@/entities/preferences/theme';
import { Text } from '@/platform/text';
import { AppIcon } from '@/ui/icons/AppIcon';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type NoResultsViewProps = {
  title: string;
  description?: string;
  /** A glyph of the Ionicons family; a picture of the app wins over it. */
  iconName?: string;
  image?: number;
  theme: Theme;
};

/** Fills a list in which nothing was found. */
export function NoResultsView({ title, description, iconName, image, theme }: NoResultsViewProps) {
  const style = getStyleSheet(theme);
  return (
    <View style={style.container}>
      {image ? (
        <Image source={image} tintColor={changeOpacity(theme.colors.textHighlighted, 0.5)} style={style.image} />
      ) : (
        iconName && <AppIcon type="ion" name={iconName} size={44} style={style.icon} />
      )}
      <Text accessibilityRole="header" style={style.title}>
        {title}
      </Text>
      {description ? <Text style={style.description}>{description}</Text> : null}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => {
  const faint = changeOpacity(colors.textHighlighted, 0.4);
  return {
    container: { alignItems: 'center', flex: 1, justifyContent: 'center', paddingHorizontal: 24 },
    image: { height: 37, width: 37 },
    icon: { color: faint },
    title: { color: faint, fontSize: 20, fontWeight: '500', marginVertical: 15, textAlign: 'center' },
    description: { color: faint, fontSize: 17, textAlign: 'center' },
  };
});
