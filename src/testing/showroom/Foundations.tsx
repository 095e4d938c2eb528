import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { Section } from '@/testing/showroom/Section';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import glyphs from '../../../assets/fonts/ambrell-icon.json';

/** What all pieces are made of: text sizes, colours and icons. */
export function Foundations() {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  return (
    <>
      <Section title="Type scale">
        {Object.entries(Typography).map(([name, type]) => (
          <Text key={name} style={[type, style.text]}>
            {name}
          </Text>
        ))}
      </Section>
      <Section title="Colours">
        <View style={style.grid}>
          {Object.entries(theme.colors).map(([name, color]) => (
            <View key={name} style={style.color}>
              <View style={[style.swatch, { backgroundColor: color }]} />
              <Text numberOfLines={1} style={style.name}>
                {name}
              </Text>
            </View>
          ))}
        </View>
      </Section>
      <Section title="Icons">
        <View style={style.grid}>
          {Object.keys(glyphs).map((name) => (
            <View key={name} accessible accessibilityRole="image" accessibilityLabel={name} style={style.icon}>
              <AmbrellIcon name={name} size={24} color={theme.colors.textHighlighted} />
            </View>
          ))}
        </View>
      </Section>
    </>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  text: { color: colors.textHighlighted },
  grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 16 },
  color: { width: '33.33%', paddingRight: 8, gap: 4 },
  swatch: { height: 40, borderRadius: 8, borderWidth: 1, borderColor: colors.layoutDivider },
  name: { ...Typography.Micro, color: colors.textMuted },
  icon: { width: '12.5%', height: 24, alignItems: 'center' },
}));
