import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useIntl } from '@/i18n/IntlProvider';
import { useReach } from '@/platform/navigation/reach';
import { Text } from '@/platform/text';
import { colors } from '@/share/theme';
import { AppIcon } from '@/ui/icons/AppIcon';
import { Typography } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

type SharePageProps = {
  title: string;
  onClose: () => void;
  /** Leads back to the share screen instead of ending the share. */
  isOver?: boolean;
  /** Stands at the end of the bar. */
  action?: ReactNode;
  children: ReactNode;
};

/** A page of the share root under its bar. */
export function SharePage({ title, onClose, isOver = false, action, children }: SharePageProps) {
  const intl = useIntl();
  const page = useReach(true);
  return (
    <View ref={page} style={styles.page}>
      <View style={styles.bar}>
        <Touchable
          testID={isOver ? 'share-back' : 'share-close'}
          accessibilityLabel={intl.formatMessage({ id: 'mobile.share_extension.error_close' })}
          onPress={onClose}
          style={styles.button}
        >
          <AppIcon type="material" name={isOver ? 'arrow-back' : 'close'} size={20} style={styles.icon} />
        </Touchable>
        <Text accessibilityRole="header" numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        {action}
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: { flexDirection: 'row', alignItems: 'center', height: 56 },
  button: { width: 50, height: 50, alignItems: 'center', justifyContent: 'center' },
  icon: { color: colors.textHighlighted },
  title: { ...Typography.Regular, flex: 1, color: colors.textHighlighted },
});
