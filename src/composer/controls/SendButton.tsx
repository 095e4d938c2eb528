import { memo } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { useIntl } from '@/i18n/IntlProvider';
import { fetchEarly } from '@/platform/image';
import { DisabledCover } from '@/ui/touch/DisabledCover';
import { keepsFocus } from '@/ui/touch/focus';
import { Touchable } from '@/ui/touch/Touchable';

const SEND = fetchEarly(require('../../../assets/images/send_icon.png'));

export type SendButtonProps = { handleSendMessage: () => void; disabled: boolean };

export const SendButton = memo(function SendButton({ handleSendMessage, disabled }: SendButtonProps) {
  const label = useIntl().formatMessage({ id: 'mobile.push_notification_reply.button' });
  return (
    <View {...keepsFocus} style={styles.place}>
      <Touchable
        testID="send-message"
        accessibilityLabel={label}
        onPress={handleSendMessage}
        disabled={disabled}
        style={styles.button}
      >
        <View style={[styles.circle, disabled && styles.disabled]}>
          <Image source={SEND} resizeMode="contain" style={styles.picture} />
        </View>
      </Touchable>
      {disabled && <DisabledCover />}
    </View>
  );
});

const styles = StyleSheet.create({
  place: { alignSelf: 'flex-end', marginHorizontal: 5 },
  button: { paddingVertical: 3 },
  circle: { width: 28, height: 28, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.3 },
  picture: { width: 22, height: 22 },
});
