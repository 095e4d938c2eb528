import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { readingColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { changeOpacity, makeStyleSheetFromTheme, useNavigatorStyles } from '@/ui/theme/theme';

type SettingsPageProps = { componentId: string; children?: ReactNode };

/** The ground on which the rows of a settings screen stand. */
export function SettingsPage({ componentId, children }: SettingsPageProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  useNavigatorStyles(componentId, theme);
  return (
    <View style={style.screen}>
      <ThemedStatusBar />
      <ScrollView
        alwaysBounceVertical={false}
        keyboardShouldPersistTaps="handled"
        style={style.page}
        contentContainerStyle={readingColumn}
      >
        {children}
      </ScrollView>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  screen: { flex: 1, backgroundColor: colors.layoutTop },
  page: { flex: 1, backgroundColor: changeOpacity(colors.textHighlighted, 0.06) },
}));
