import { StyleSheet } from 'react-native';
import type { MessageId } from '@/i18n/formatter';
import { Text } from '@/platform/text';
import { colors } from '@/share/theme';
import { FormattedText } from '@/ui/FormattedText';
import { Typography } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

export type ShareTargetButtonProps = {
  labelId: MessageId;
  name?: string;
  disabled: boolean;
  onPress: () => void;
  testID: string;
};

/** Where the share goes, and the way to change that. */
export const ShareTargetButton = ({ labelId, name = '', disabled, onPress, testID }: ShareTargetButtonProps) => (
  <Touchable testID={testID} disabled={disabled} onPress={onPress} style={styles.button}>
    <FormattedText id={labelId} style={styles.label} />
    <Text numberOfLines={1} style={styles.name}>
      {name}
    </Text>
  </Touchable>
);

const styles = StyleSheet.create({
  button: {
    height: 70,
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    marginBottom: -1,
    borderColor: colors.layoutDivider,
  },
  label: { ...Typography.Small, color: colors.textHighlighted },
  name: { ...Typography.Mini, color: colors.textMuted },
});
