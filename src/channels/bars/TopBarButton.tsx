import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { popTopScreen } from '@/shell/navigation/navigation';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Touchable } from '@/ui/touch/Touchable';

export type TopBarButtonProps = {
  /** A glyph of the app's own font. */
  icon: string;
  /** In place of going back. */
  onPress?: () => void;
  accessibilityLabel?: string;
};

/** A button that screens put into their top bar. */
export function TopBarButton({ icon, onPress, accessibilityLabel }: TopBarButtonProps) {
  const { absoluteLight, textDisabled } = useSelector(getTheme).colors;
  if (!icon) return null;
  return (
    <Touchable
      onPress={() => (onPress ? onPress() : popTopScreen())}
      accessibilityLabel={accessibilityLabel}
      style={{
        width: 30,
        height: 30,
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: absoluteLight,
      }}
    >
      <AmbrellIcon name={icon} size={22} color={textDisabled} />
    </Touchable>
  );
}
