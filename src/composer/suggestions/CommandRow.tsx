import { memo } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getAllCommands } from '@/entities/integrations/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import type { StoreState } from '@/store/state';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

/** A command with the words that it takes, and what it does. */
export const CommandRow = memo(function CommandRow({ id }: { id: string }) {
  const style = getStyleSheet(useSelector(getTheme));
  const command = useSelector((state: StoreState) => getAllCommands(state)[id]);
  if (!command) return null;
  return (
    <View style={style.row}>
      <Text numberOfLines={1} style={style.name}>{`/${command.trigger} ${command.auto_complete_hint}`}</Text>
      <Text numberOfLines={1} style={style.description}>
        {command.auto_complete_desc}
      </Text>
    </View>
  );
});

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { textHighlighted } }) => ({
  row: { flex: 1, justifyContent: 'center', paddingHorizontal: 12, gap: 2 },
  name: { fontSize: 14, color: textHighlighted },
  description: { fontSize: 12, color: changeOpacity(textHighlighted, 0.6) },
}));
