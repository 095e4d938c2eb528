import { useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { isJapanLocale } from '@/shell/device/locale';
import { showModalOverCurrentContext } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const { DEFAULT, HOT } = General.HOME_CHANNEL_ID;

const OPTIONS = [
  { id: HOT, value: 'Sort Hot Posts', i18_id: 'post.sort_by.hot' },
  { id: DEFAULT, value: 'Sort New Posts', i18_id: 'post.sort_by.recent' },
];
/** For the server of the Japan region, whatever the language of the phone. */
const JAPANESE_OPTIONS = [
  { id: HOT, value: '人気投稿' },
  { id: DEFAULT, value: '新しい投稿' },
];

/** Shows which bulletins come first, and lets the user choose. */
export function FeedSortPicker({ onChange }: { onChange: (homeChannelId: string) => void }) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const homeChannelId = useSelector((state: StoreState) => state.views.channel.homeChannelId);
  const style = getStyleSheet(theme);
  const isHot = homeChannelId === HOT;

  const handlePress = () => {
    const values = isJapanLocale() ? JAPANESE_OPTIONS : OPTIONS;
    const onSelectItem = (value: string) => {
      const chosen = values.find((option) => option.value === value)?.id;
      if (chosen && chosen !== homeChannelId) onChange(chosen);
    };
    const title = intl.formatMessage({ id: 'post.sort_by' });
    void showModalOverCurrentContext('PickerModal', { values, title, onSelectItem });
  };

  return (
    // Each feed has a picker of its own. By the id the focus finds it.
    <Touchable id="feed-sort" testID="feed-sort" onPress={handlePress} style={style.row}>
      <AmbrellIcon name={isHot ? 'fire-filled' : 'clock-history-filled'} size={16} color={theme.colors.textMuted} />
      <FormattedText
        id={isHot ? 'post.sort_by.hot' : 'post.sort_by.recent'}
        defaultMessage={isHot ? 'Sort hot Posts' : 'Sort new Posts'}
        style={style.label}
      />
      <AmbrellIcon name="chevron-down-filled" size={12} color={theme.colors.textMuted} />
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', minHeight: 44 },
  label: { ...Typography.Mini, fontWeight: '500', color: colors.textMuted, marginHorizontal: 8 },
}));
