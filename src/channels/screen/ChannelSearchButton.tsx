import { useDispatch } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { usePreventDoubleTap } from '@/common/timing';
import type { Theme } from '@/entities/preferences/theme';
import { clearSearch } from '@/entities/search/actions';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import { showSearchModal } from '@/shell/navigation/navigation';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Touchable } from '@/ui/touch/Touchable';

/** Opens the search over the screen, without the last results. */
export function ChannelSearchButton({ theme }: { theme: Theme }) {
  const dispatch = useDispatch<Dispatch>();
  const label = useIntl().formatMessage({ id: 'search_bar.search' });
  const handlePress = usePreventDoubleTap(async () => {
    dismiss();
    await dispatch(clearSearch());
    await showSearchModal();
  });
  return (
    <Touchable
      onPress={handlePress}
      accessibilityLabel={label}
      style={{ width: 40, alignItems: 'center', justifyContent: 'center' }}
    >
      <AmbrellIcon name="channel-search-regular" size={22} color={theme.colors.textMuted} />
    </Touchable>
  );
}
