import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { FadingBar } from '@/posts/viewer/FadingBar';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Touchable } from '@/ui/touch/Touchable';

type ViewerHeaderProps = {
  isShown: boolean;
  height: number;
  /** Of the phone's own bar, where the viewer lies under it. */
  topInset?: number;
  color: string;
  title?: string;
  onClose: () => void;
  /** Stands at the right. */
  children?: ReactNode;
};

/** The way out of a viewer, and the place of the file among the others. */
export function ViewerHeader({ isShown, height, topInset = 0, color, title, onClose, children }: ViewerHeaderProps) {
  const intl = useIntl();
  return (
    <FadingBar
      isShown={isShown}
      edge="top"
      style={[styles.bar, { height: height + topInset, paddingTop: topInset, backgroundColor: color }]}
    >
      <Touchable
        testID="viewer-close"
        accessibilityLabel={intl.formatMessage({ id: 'close' })}
        onPress={onClose}
        style={styles.button}
      >
        <AmbrellIcon name="close-cross-regular" size={24} color="#fff" />
      </Touchable>
      <Text testID="viewer-title" accessibilityRole={title ? 'header' : undefined} style={styles.title}>
        {title}
      </Text>
      <View style={styles.button}>{children}</View>
    </FadingBar>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 4 },
  button: { width: 48, height: 44, alignItems: 'center', justifyContent: 'center' },
  title: { flex: 1, textAlign: 'center', color: '#fff', fontSize: 16, fontWeight: '500' },
});
