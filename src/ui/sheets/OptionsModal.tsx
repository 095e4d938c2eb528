import { type ReactNode, type Ref, useCallback, useEffect, useRef, useState } from 'react';
import {
  Animated,
  Pressable,
  type StyleProp,
  StyleSheet,
  type TextStyle,
  useWindowDimensions,
  type View,
} from 'react-native';
import { NavigationTypes } from '@/client/constants/navigation';
import { EventEmitter } from '@/common/events';
import { usePreventDoubleTap } from '@/common/timing';
import type { MessageDescriptor, MessageValues } from '@/i18n/formatter';
import { runAnimation } from '@/platform/animation';
import { Text } from '@/platform/text';
import { dismissModal } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { AppIcon } from '@/ui/icons/AppIcon';
import { inBrowser } from '@/ui/touch/environment';
import { Touchable } from '@/ui/touch/Touchable';

export type OptionItem = {
  text: string | (MessageDescriptor & { values?: MessageValues });
  action?: () => void;
  textStyle?: StyleProp<TextStyle>;
  /** A FontAwesome glyph at the right end. */
  icon?: string;
  iconStyle?: StyleProp<TextStyle>;
};

export type OptionsModalProps = { items: OptionItem[]; onCancelPress?: () => void };

const SLIDE_TIME = 200;
/** An option acts when the sheet has gone. */
const ACTION_DELAY = 250;

/** A sheet of options that slides up over the current screen. */
export function OptionsModal({ items, onCancelPress }: OptionsModalProps) {
  const { width, height } = useWindowDimensions();
  const [top] = useState(() => new Animated.Value(height));
  const firstRow = useRef<View>(null);

  const slide = useCallback(
    (toValue: number) => Animated.timing(top, { toValue, duration: SLIDE_TIME, useNativeDriver: !inBrowser }),
    [top],
  );
  // A second call would dismiss what lies under the sheet.
  const isClosing = useRef(false);
  const close = useCallback(() => {
    if (isClosing.current) return;
    isClosing.current = true;
    void runAnimation(slide(height), SLIDE_TIME).then(() => dismissModal());
  }, [slide, height]);

  useEffect(() => EventEmitter.on(NavigationTypes.NAVIGATION_CLOSE_MODAL, close), [close]);
  useEffect(() => {
    slide(0).start();
    // The keyboard goes on from here and not from the screen below.
    firstRow.current?.focus();
  }, [slide]);

  const cancel = usePreventDoubleTap(() => {
    if (isClosing.current) return;
    onCancelPress?.();
    close();
  });
  const choose = usePreventDoubleTap(({ action }: OptionItem) => {
    if (isClosing.current) return;
    close();
    setTimeout(() => action?.(), ACTION_DELAY);
  });

  return (
    <Pressable onPress={cancel} focusable={false} style={styles.backdrop} testID="options-backdrop">
      <Animated.View style={[styles.layer, { width, height, transform: [{ translateY: top }] }]}>
        <Animated.View aria-modal accessibilityViewIsModal role="dialog" style={styles.card}>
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
            <FormattedText id="channel_modal.cancel" defaultMessage="Cancel" style={styles.label} />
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

const styles = StyleSheet.create({
  backdrop: { flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.5)', cursor: 'auto' },
  layer: { position: 'absolute', left: 0, top: 0, alignItems: 'center', justifyContent: 'center' },
  card: { alignSelf: 'stretch', marginHorizontal: 30, backgroundColor: 'white', borderRadius: 2 },
  row: { flexDirection: 'row', alignItems: 'center', padding: 15 },
  line: { borderBottomWidth: 1, borderBottomColor: 'rgba(0, 0, 0, 0.1)' },
  label: { flex: 1, fontSize: 16, color: '#000' },
  icon: { color: '#7f8180' },
});
