import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { isLandscape } from '@/shell/device/device';
import type { RecentSearch } from '@/store/state';
import { AppIcon } from '@/ui/icons/AppIcon';
import { paddingHorizontal } from '@/ui/layout/insets';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type RecentSearchRowProps = {
  item: RecentSearch;
  setRecentValue: (item: RecentSearch) => void;
  removeSearchTerms: (item: RecentSearch) => void;
};

/** Something that was searched for before: a press searches for it again. */
export function RecentSearchRow({ item, setRecentValue, removeSearchTerms }: RecentSearchRowProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const inset = paddingHorizontal(useSelector(isLandscape));
  const label = useIntl().formatMessage({ id: 'post_info.del' });
  return (
    <View style={[style.row, inset]}>
      <Touchable testID="recent-search" onPress={() => setRecentValue(item)} style={style.search}>
        <AppIcon name="clock-history-regular" size={20} style={style.icon} />
        <Text numberOfLines={1} style={style.terms}>
          {item.terms}
        </Text>
      </Touchable>
      <Touchable
        accessibilityLabel={`${label} ${item.terms}`}
        testID="recent-search-remove"
        onPress={() => removeSearchTerms(item)}
        style={style.remove}
      >
        <AppIcon name="close-cross-regular" size={16} style={style.icon} />
      </Touchable>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { flexDirection: 'row', alignItems: 'center' },
  search: { flex: 1, flexDirection: 'row', alignItems: 'center', minHeight: 44, paddingLeft: 16 },
  icon: { color: colors.textDisabled },
  terms: { ...Typography.Small, color: colors.textHighlighted, flex: 1, marginLeft: 12 },
  remove: { width: 48, height: 44, alignItems: 'center', justifyContent: 'center' },
}));
