import { type ReactNode, type Ref, useEffect, useRef } from 'react';
import {
  Animated,
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  useWindowDimensions,
  type View,
} from 'react-native';
import type { MessageDescriptor, MessageValues } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { FormattedText } from '@/ui/FormattedText';
import { AppIcon } from '@/ui/icons/AppIcon';
import { formColumn } from '@/ui/layout/columns';
import { useSlidingSheet } from '@/ui/sheets/useSlidingSheet';
import { focusInPlace } from '@/ui/touch/focus';
import { Touchable } from '@/ui/touch/Touchable';
import { useNoClickAfterDrag } from '@/ui/touch/useNoClickAfterDrag';

export type OptionItem = {
  text: string | (MessageDescriptor & { values?: MessageValues });
  action?: () => void;
  textStyle?: StyleProp<TextStyle>;
  /** A FontAwesome glyph at the right end. */
  icon?: string;
  iconStyle?: StyleProp<TextStyle>;
};

export type OptionsModalProps = { items: OptionItem[]; onCancelPress?: () => void };

/** A sheet of options that slides up over the current screen. */
export function OptionsModal({ items, onCancelPress }: OptionsModalProps) {
  const intl = useIntl();
  const { width, height } = useWindowDimensions();
  const { top, close, isOpen } = useSlidingSheet();
  const { layer } = useNoClickAfterDrag();
  const firstRow = useRef<View>(null);
  // The keyboard goes on from here and not from the screen below.
  useEffect(() => focusInPlace(firstRow.current), []);

  const cancel = () => void close(onCancelPress);
  const choose = ({ action }: OptionItem) => void close(undefined, action);

  return (
    <Pressable
      ref={layer}
      onPress={isOpen ? cancel : undefined}
      tabIndex={-1}
      style={[styles.backdrop, unmarked]}
      testID="options-backdrop"
    >
      <Animated.View
        style={[styles.layer, !isOpen && styles.moving, { width, height, transform: [{ translateY: top }] }]}
      >
        <Animated.View
          aria-modal
          accessibilityViewIsModal
          role="dialog"
          aria-label={intl.formatMessage({ id: 'referral.action.more' })}
          style={[styles.card, onWhite]}
        >
          {items.map((item, index) => (
            <Row key={index} ref={index === 0 ? firstRow : undefined} onPress={() => choose(item)} line>
              {typeof item.text === 'string' ? (
                <Text style={[styles.label, item.textStyle]}>{item.text}</Text>
              ) : (
                <FormattedText {...item.text} style={[styles.label, item.textStyle]} />
              )}
              {item.icon ? (
                <AppIcon type="fontawesome" name={item.icon} size={18} style={item.iconStyle ?? styles.icon} />
              ) : null}
            </Row>
          ))}
          <Row ref={items.length ? undefined : firstRow} onPress={cancel}>
            <FormattedText id="channel_modal.cancel" style={styles.label} />
          </Row>
        </Animated.View>
      </Animated.View>
    </Pressable>
  );
}

type RowProps = { onPress: () => void; line?: boolean; children: ReactNode; ref?: Ref<View> };

function Row({ onPress, line = false, children, ref }: RowProps) {
  return (
    <Touchable ref={ref} onPress={onPress} style={[styles.row, line && styles.line]}>
      {children}
    </Touchable>
  );
}

// In the dark theme too the browser draws the ring around a row for a white ground.
const onWhite: object = { colorScheme: 'light' };
/** A finger that still rests where it has opened the sheet would mark a word in it. */
const unmarked: object = { userSelect: 'none' };

const styles = StyleSheet.create({
  backdrop: { flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.5)', cursor: 'auto' },
  layer: { position: 'absolute', left: 0, top: 0, justifyContent: 'center', paddingHorizontal: 30 },
  moving: { pointerEvents: 'none' },
  card: { ...formColumn, backgroundColor: 'white', borderRadius: 2 },
  row: { flexDirection: 'row', alignItems: 'center', padding: 15 },
  line: { borderBottomWidth: 1, borderBottomColor: 'rgba(0, 0, 0, 0.1)' },
  label: { flex: 1, fontSize: 16, color: '#000' },
  icon: { color: '#7f8180' },
});
