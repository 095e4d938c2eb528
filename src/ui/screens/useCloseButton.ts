import { useIntl } from '@/i18n/IntlProvider';
import type { IconImage } from '@/platform/icons/types';
import { dismissModal } from '@/shell/navigation/navigation';
import type { BarButton } from '@/ui/screens/useTopBarButtons';

/** The button that closes a modal. With the icon from its opener it is there at once. */
export function useCloseButton(id: string, icon?: IconImage): BarButton {
  const text = useIntl().formatMessage({ id: 'close' });
  return { id, text, icon, glyph: icon ? undefined : 'close-cross-regular', onPress: () => void dismissModal() };
}
