import { useCallback, useEffect, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getSupportedTimezones as selectTimezones } from '@/entities/general/selectors';
import { getSupportedTimezones } from '@/entities/general/server';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { filteredTimezones } from '@/settings/display/time-zones';
import { popTopScreen } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { SearchBar } from '@/ui/forms/SearchBar';
import { CheckmarkIcon } from '@/ui/icons/CheckmarkIcon';
import { readingColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { List } from '@/ui/lists/List';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';
import { Loading } from '@/ui/placeholders/Loading';
import {
  changeOpacity,
  getKeyboardAppearanceFromTheme,
  makeStyleSheetFromTheme,
  useNavigatorStyles,
} from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const ROW_HEIGHT = 45;
const BATCH = 15;

type SelectTimezoneProps = { componentId: string; selectedTimezone: string; onBack: (timezone: string) => void };

/** All time zones that the server knows. */
export function SelectTimezone({ componentId, selectedTimezone, onBack }: SelectTimezoneProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const { timezones, hasFailed, load } = useTimezones();
  const [value, setValue] = useState('');
  useNavigatorStyles(componentId, theme);

  const timezoneSelected = (timezone: string) => {
    onBack(timezone);
    popTopScreen(componentId);
  };

  const style = getStyleSheet(theme);
  const faint = changeOpacity(theme.colors.textHighlighted, 0.5);
  if (!timezones.length) {
    return hasFailed ? (
      <FailedNetworkAction onRetry={load} theme={theme} />
    ) : (
      <Loading color={theme.colors.textHighlighted} />
    );
  }
  return (
    <View style={style.screen}>
      <ThemedStatusBar />
      <View style={style.header}>
        <SearchBar
          value={value}
          placeholder={intl.formatMessage({ id: 'search_bar.search' })}
          backgroundColor="transparent"
          inputHeight={46}
          inputStyle={style.input}
          placeholderTextColor={faint}
          selectionColor={faint}
          autoCapitalize="none"
          showArrow={false}
          keyboardAppearance={getKeyboardAppearanceFromTheme(theme)}
          onChangeText={setValue}
          testID="timezone-search"
        />
      </View>
      <List
        data={filteredTimezones(timezones, value)}
        keyExtractor={(timezone) => timezone}
        renderItem={({ item }) => (
          <SelectTimezoneRow timezone={item} selected={item === selectedTimezone} onPress={timezoneSelected} />
        )}
        getItemLayout={(_, index) => ({ length: ROW_HEIGHT, offset: ROW_HEIGHT * index, index })}
        initialScrollIndex={Math.max(0, timezones.indexOf(selectedTimezone))}
        maxToRenderPerBatch={BATCH}
        ListEmptyComponent={<FormattedText id="mobile.custom_list.no_results" style={style.noResults} />}
        keyboardShouldPersistTaps="always"
        keyboardDismissMode="on-drag"
        contentContainerStyle={readingColumn}
      />
    </View>
  );
}

/** Loaded once; the screen before has begun with it. */
function useTimezones() {
  const dispatch = useDispatch<Dispatch>();
  const timezones = useSelector(selectTimezones);
  const [hasFailed, setHasFailed] = useState(false);
  const load = useCallback(async () => {
    setHasFailed(false);
    const { error } = await dispatch(getSupportedTimezones());
    setHasFailed(Boolean(error));
  }, [dispatch]);
  const isMissing = !timezones.length;
  useEffect(() => {
    if (isMissing) void load();
  }, [isMissing, load]);
  return { timezones, hasFailed, load };
}

type RowProps = { timezone: string; selected: boolean; onPress: (timezone: string) => void };

function SelectTimezoneRow({ timezone, selected, onPress }: RowProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  return (
    <Touchable
      accessibilityRole="radio"
      aria-checked={selected}
      onPress={() => onPress(timezone)}
      style={style.row}
      testID="timezone"
    >
      <Text numberOfLines={1} style={style.name}>
        {timezone}
      </Text>
      {selected && <CheckmarkIcon width={12} height={12} color={theme.colors.stateInfo} />}
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { layoutTop, textHighlighted } }) => ({
  screen: { flex: 1, backgroundColor: layoutTop },
  header: { ...readingColumn, height: 46, paddingHorizontal: 8, marginBottom: 8 },
  input: { backgroundColor: changeOpacity(textHighlighted, 0.2), color: textHighlighted, fontSize: 15 },
  row: { flexDirection: 'row', alignItems: 'center', height: ROW_HEIGHT, paddingHorizontal: 16 },
  name: { flex: 1, fontSize: 15, color: textHighlighted },
  noResults: { fontSize: 15, padding: 16, color: changeOpacity(textHighlighted, 0.5) },
}));
