import { useEffect, useRef, useSyncExternalStore } from 'react';
import { ActivityIndicator, Animated, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { getConnection } from '@/shell/device/device';
import { Connection } from '@/shell/live/connection';
import type { StoreState } from '@/store/state';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Text } from '@/ui/kit/Text';

const HEIGHT = 40;
const SLIDE_TIME = 300;
const COLOR_TIME = 100;
const STAY_TIME = 500;
const GREY = '#939393';
const GREEN = '#629a41';

const getWebsocketStatus = (state: StoreState) => state.requests.general.websocket.status;

function getMessageId(isOnline: boolean, isConnected: boolean): MessageId {
  if (!isOnline) return 'mobile.offlineIndicator.offline';
  return isConnected ? 'mobile.offlineIndicator.connected' : 'mobile.offlineIndicator.connecting';
}

/**
 * Slides out while there is no connection, and says when there is one again. Stands right below the screen's top bar and
 * takes no room.
 */
export function NetworkIndicator() {
  const intl = useIntl();
  const isOnline = useSelector(getConnection);
  const isConnected = useSelector(getWebsocketStatus) === 'success';
  const isWanted = useSyncExternalStore(Connection.onNoticeChange, Connection.isNoticeWanted);

  const slide = useRef(new Animated.Value(0)).current;
  const color = useRef(new Animated.Value(0)).current;
  const opacity = useRef(new Animated.Value(0)).current;
  const isShown = useRef(false);

  useEffect(() => {
    const move = (value: Animated.Value, toValue: number, duration: number, delay = 0) =>
      Animated.timing(value, { toValue, duration, delay, useNativeDriver: false });

    if (isWanted) {
      isShown.current = true;
      color.setValue(0);
      opacity.setValue(1);
      move(slide, 1, SLIDE_TIME).start();
    } else if (isShown.current) {
      isShown.current = false;
      Animated.sequence([move(color, 1, COLOR_TIME), move(slide, 0, SLIDE_TIME, STAY_TIME)]).start(({ finished }) => {
        if (!finished) return;
        color.setValue(0);
        opacity.setValue(0);
      });
    }
  }, [isWanted, slide, color, opacity]);

  const backgroundColor = color.interpolate({ inputRange: [0, 1], outputRange: [GREY, GREEN] });
  const translateY = slide.interpolate({ inputRange: [0, 1], outputRange: [-HEIGHT, 0] });

  return (
    <View style={styles.place}>
      <View style={styles.window}>
        <Animated.View
          style={[styles.bar, { opacity, backgroundColor, transform: [{ translateY }] }]}
          testID="network-indicator"
          // Out of sight it says nothing new.
          aria-hidden={!isWanted}
        >
          <Text color="#fff" fontSize={12} fontFamily="bold">
            {intl.formatMessage({ id: getMessageId(isOnline, isConnected) })}
          </Text>
          {isOnline && isConnected && <AmbrellIcon name="check" size={18} color="#fff" />}
          {isOnline && !isConnected && <ActivityIndicator color="#fff" size="small" animating={isWanted} />}
        </Animated.View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { height: 0, zIndex: 9, pointerEvents: 'none' },
  window: { position: 'absolute', top: 0, left: 0, right: 0, height: HEIGHT, overflow: 'hidden' },
  bar: {
    height: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 12,
  },
});
