import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type RowTextsProps = {
  /** A picture or a sign. */
  picture?: ReactNode;
  name: string;
  tags?: ReactNode;
  /** What else is known of it, paler. */
  more?: string;
};

/** A suggestion in one line. Each text is one of its own, so that a name from right to left leaves the others alone. */
export function RowTexts({ picture, name, tags, more }: RowTextsProps) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <View style={style.row}>
      {picture}
      <Text numberOfLines={1} style={style.name}>
        {name}
      </Text>
      {tags}
      {more ? (
        <Text numberOfLines={1} style={style.more}>
          {more}
        </Text>
      ) : null}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { textHighlighted } }) => ({
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 12, gap: 8 },
  name: { flexShrink: 1, fontSize: 14, color: textHighlighted },
  more: { flex: 1, minWidth: '25%', fontSize: 13, color: changeOpacity(textHighlighted, 0.6) },
}));
