import { type ReactNode, type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { runAnimation } from '@/platform/animation';
import { useScreen } from '@/platform/navigation';
import { Text } from '@/platform/text';
import { isLandscape } from '@/shell/device/device';
import { dismissModal } from '@/shell/navigation/navigation';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { AppIcon } from '@/ui/icons/AppIcon';
import { readingColumn } from '@/ui/layout/columns';
import { marginHorizontal } from '@/ui/layout/insets';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { inBrowser } from '@/ui/touch/environment';
import { focusInPlace } from '@/ui/touch/focus';
import { Touchable } from '@/ui/touch/Touchable';

const ZOOM_TIME = 200;

export type ZoomCardHandle = {
  close(): void;
  /** The card grows past the edges of the screen and fades, towards what it was a part of. Resolves when it has gone. */
  growOut(): Promise<void>;
};

type ZoomCardProps = {
  title: string;
  /** Stands before the title. */
  icon?: ReactNode;
  /** Called when the card has gone, by the close button, the phone's own or Escape. */
  onClosed?: () => void;
  children: ReactNode;
  testID?: string;
  ref?: Ref<ZoomCardHandle>;
};

/** A card that lies over the screen below, with its title and the button that closes it. */
export function ZoomCard({ title, icon, onClosed, children, testID, ref }: ZoomCardProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const sides = marginHorizontal(useSelector(isLandscape));
  const intl = useIntl();
  const insets = useSafeAreaInsets();
  const [{ opacity, scale }] = useState(() => ({ opacity: new Animated.Value(0), scale: new Animated.Value(0.3) }));
  const card = useRef<View>(null);

  const animate = (shown: number, size: number, duration = ZOOM_TIME) => {
    const step = (value: Animated.Value, toValue: number) =>
      Animated.timing(value, { toValue, duration, useNativeDriver: !inBrowser });
    return runAnimation(Animated.parallel([step(opacity, shown), step(scale, size)]), duration);
  };
  const appear = useRef(() => void animate(1, 1));
  useEffect(() => {
    appear.current();
    focusInPlace(card.current);
  }, []);

  // A second call would close what lies under the card.
  const isLeaving = useRef(false);
  const close = async () => {
    if (isLeaving.current) return;
    isLeaving.current = true;
    await animate(0, 0.3);
    await dismissModal();
    onClosed?.();
  };
  const growOut = async () => {
    isLeaving.current = true;
    await animate(0, 5);
  };
  useImperativeHandle(ref, () => ({ close: () => void close(), growOut }));
  useScreen({ navigationButtonPressed: ({ buttonId }) => void (buttonId === 'backPress' && close()) });

  return (
    <BackgroundContainer backgroundColor="transparent">
      <View style={[style.screen, { marginTop: 20 + insets.top, marginBottom: insets.bottom }, sides]}>
        <Animated.View
          ref={card}
          role="dialog"
          aria-modal
          aria-label={title}
          tabIndex={-1}
          testID={testID}
          style={[style.card, { opacity, transform: [{ scale }] }]}
        >
          <View style={style.header}>
            <Touchable
              testID="card-close"
              accessibilityLabel={intl.formatMessage({ id: 'close' })}
              onPress={() => void close()}
              style={style.close}
            >
              <AppIcon type="material" name="close" size={20} style={style.closeIcon} />
            </Touchable>
            <Text accessibilityRole="header" numberOfLines={1} ellipsizeMode="tail" style={style.title}>
              {icon}
              {title}
            </Text>
          </View>
          <View style={style.line} />
          {children}
        </Animated.View>
      </View>
    </BackgroundContainer>
  );
}

const CLOSE_WIDTH = 40;

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  screen: { ...readingColumn, flex: 1 },
  card: {
    backgroundColor: colors.absoluteLight,
    borderRadius: 6,
    flex: 1,
    margin: 10,
    outlineStyle: 'solid',
    outlineWidth: 0,
    overflow: 'hidden',
  },
  header: { alignItems: 'center', flexDirection: 'row', height: 44, paddingRight: CLOSE_WIDTH },
  close: { alignItems: 'center', height: 44, justifyContent: 'center', width: CLOSE_WIDTH },
  closeIcon: { color: colors.textHighlighted },
  title: { color: colors.textHighlighted, flex: 1, fontSize: 17, fontWeight: '500', textAlign: 'center' },
  line: { backgroundColor: changeOpacity(colors.textHighlighted, 0.2), height: StyleSheet.hairlineWidth },
}));
