import type { ReactNode } from 'react';
import { Modal, ScrollView, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { useKeyboardHeight } from '@/platform/keyboard/avoiding';
import { Text } from '@/platform/text';
import { FormattedText } from '@/ui/FormattedText';
import { formColumn } from '@/ui/layout/columns';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';
import { useEarlyTaps } from '@/ui/touch/useEarlyTaps';

export type SettingsDialogProps = {
  title: string;
  onClose: () => void;
  /** Left out where there is nothing to choose. The dialog closes first. */
  onSave?: () => void;
  children: ReactNode;
};

/** Asks for one setting. What is not saved is forgotten with the dialog. */
export function SettingsDialog({ title, onClose, onSave, children }: SettingsDialogProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const earlyTaps = useEarlyTaps();
  const covered = useKeyboardHeight();
  const button = (id: MessageId, onPress: () => void) => (
    <Touchable onPress={onPress} style={style.button}>
      <FormattedText id={id} style={style.buttonText} />
    </Touchable>
  );
  return (
    <Modal transparent visible animationType="slide" onRequestClose={onClose}>
      <View {...earlyTaps} style={[style.screen, { paddingBottom: covered }]}>
        <View role="dialog" aria-label={title} style={style.box} testID="settings-dialog">
          <Text accessibilityRole="header" style={style.title}>
            {title}
          </Text>
          <ScrollView keyboardShouldPersistTaps="handled" style={style.body} contentContainerStyle={style.content}>
            {children}
          </ScrollView>
          <View style={style.buttons}>
            {button('mobile.notification_settings.modal_cancel', onClose)}
            {onSave &&
              button('mobile.notification_settings.modal_save', () => {
                onClose();
                onSave();
              })}
          </View>
        </View>
      </View>
    </Modal>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0, 0, 0, 0.6)' },
  box: {
    ...formColumn,
    width: '95%',
    maxHeight: '90%',
    borderRadius: 8,
    padding: 24,
    backgroundColor: colors.layoutTop,
  },
  title: { fontSize: 19, lineHeight: 26, fontWeight: '700', color: colors.textHighlighted, marginBottom: 12 },
  // The ripples of the choices reach into the margin, and the ring of a focused one goes round it. Beside the keyboard of a
  // phone held sideways a field is still seen.
  body: { flexGrow: 0, flexShrink: 1, minHeight: 44, marginHorizontal: -24 },
  content: { paddingHorizontal: 24, paddingVertical: 2 },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', marginTop: 12 },
  button: { minHeight: 44, paddingHorizontal: 16, justifyContent: 'center' },
  buttonText: { fontSize: 15, fontWeight: '500', color: colors.stateInfo },
}));
