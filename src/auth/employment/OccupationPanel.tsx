import { View } from 'react-native';
import { useSelector } from 'react-redux';
import type { Occupation } from '@/client/records';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { FormattedText } from '@/ui/FormattedText';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type OccupationPanelProps = {
  occupations: readonly Occupation[];
  selectedId: number | null;
  onSelect: (id: number | null) => void;
  /** The column, out of how many, with the industry that these belong to. */
  column: number;
  columns: number;
};

/** The occupations of an industry, below its card. */
export function OccupationPanel({ occupations, selectedId, onSelect, column, columns }: OccupationPanelProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  return (
    <View style={style.panel}>
      <View style={{ flexDirection: 'row' }}>
        {Array.from({ length: columns }, (_, index) => (
          <View key={String(index)} style={style.cell}>
            {index === column && <View style={style.pointer} />}
          </View>
        ))}
      </View>
      <View style={style.box}>
        <FormattedText id="mobile.employment_info.occupation.title" style={style.title} />
        <View style={style.chips}>
          {occupations.map(({ id, display_name }) => {
            const isActive = id === selectedId;
            return (
              <Touchable
                key={id}
                accessibilityRole="radio"
                accessibilityLabel={display_name}
                aria-checked={isActive}
                onPress={() => onSelect(isActive ? null : id)}
                style={[style.chip, isActive && style.activeChip]}
              >
                <Text style={[style.chipText, isActive && { color: theme.colors.absoluteLight }]}>{display_name}</Text>
              </Touchable>
            );
          })}
        </View>
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  panel: { paddingBottom: 8 },
  cell: { flex: 1, alignItems: 'center' },
  pointer: {
    width: 0,
    height: 0,
    borderLeftWidth: 12,
    borderRightWidth: 12,
    borderBottomWidth: 12,
    borderLeftColor: 'transparent',
    borderRightColor: 'transparent',
    borderBottomColor: colors.layoutTop,
    transform: [{ translateY: 2 }],
  },
  box: { borderRadius: 4, padding: 8, backgroundColor: colors.layoutTop },
  title: { ...Typography.Mini, fontWeight: '700', color: colors.textMuted, marginBottom: 4 },
  chips: { flexDirection: 'row', flexWrap: 'wrap' },
  chip: {
    minHeight: 36,
    justifyContent: 'center',
    marginRight: 8,
    marginVertical: 4,
    paddingHorizontal: 12,
    borderRadius: 18,
    borderWidth: 1,
    borderColor: colors.layoutDivider,
  },
  activeChip: { backgroundColor: colors.primaryMain, borderColor: colors.primaryMain },
  chipText: { ...Typography.Mini, fontWeight: '700', color: colors.textHighlighted },
}));
