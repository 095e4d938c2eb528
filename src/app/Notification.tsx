import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Animated, Image, PanResponder, Pressable, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { UserRecord } from '@/client/records';
import { EventEmitter } from '@/common/events';
import { useSteady } from '@/common/useSteady';
import { isDirectChannel } from '@/entities/channels/helpers';
import { getChannel } from '@/entities/channels/selectors';
import { getConfig } from '@/entities/general/selectors';
import { getTeammateNameDisplaySetting } from '@/entities/preferences/selectors';
import { displayUsername } from '@/entities/users/helpers';
import { getUser } from '@/entities/users/selectors';
import { runAnimation } from '@/platform/animation';
import { isAndroid } from '@/platform/device';
import { CachedImage } from '@/platform/image';
import { afterInteractions } from '@/platform/navigation';
import { Text } from '@/platform/text';
import { dismissAllModals, dismissOverlay, popToRoot } from '@/shell/navigation/navigation';
import { loadFromPushNotification } from '@/shell/root-actions';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { ProfilePicture } from '@/ui/people/ProfilePicture';

const SHOWN_TIME = 5000;
const SLIDE_TIME = 250;
const SLIDE_DISTANCE = 100;
const DISMISS_DELAY = 1000;
const SWIPE_DISTANCE = 20;
const ICON = 33;

type PushData = Partial<
  Record<
    | 'version'
    | 'channel_id'
    | 'channel_name'
    | 'sender_id'
    | 'from_webhook'
    | 'use_user_icon'
    | 'override_icon_url'
    | 'override_username',
    string
  >
>;
export type InAppNotification = { message?: string; localNotification?: boolean; data: PushData };

/** The banner's way in and out. It leaves by itself, unless it was tapped. */
function useBanner(componentId: string, onTapped: () => void) {
  const [place] = useState(() => new Animated.Value(0));
  const isTapped = useRef(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const slide = (toValue: 0 | 1) =>
    runAnimation(Animated.timing(place, { toValue, duration: SLIDE_TIME, useNativeDriver: false }), SLIDE_TIME);

  const dismiss = () => {
    clearTimeout(timer.current);
    void dismissOverlay(componentId);
  };

  const animateDismissOverlay = () => {
    clearTimeout(timer.current);
    void slide(0);
    timer.current = setTimeout(dismiss, DISMISS_DELAY);
  };

  const notificationTapped = () => {
    if (isTapped.current) return;
    isTapped.current = true;
    clearTimeout(timer.current);
    EventEmitter.emit('close_channel_drawer');
    EventEmitter.emit('close_settings_sidebar');
    afterInteractions(() => {
      dismiss();
      onTapped();
    });
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the banner comes
  useEffect(() => {
    void slide(1);
    timer.current = setTimeout(animateDismissOverlay, SHOWN_TIME);
    EventEmitter.on('NAVIGATION_SHOW_OVERLAY', dismiss);
    return () => {
      clearTimeout(timer.current);
      EventEmitter.off('NAVIGATION_SHOW_OVERLAY', dismiss);
    };
  }, []);

  const swipeAway = useSteady(animateDismissOverlay);
  const [swipe] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponder: (_, { dy }) => dy <= -SWIPE_DISTANCE,
      onPanResponderGrant: swipeAway,
    }),
  );

  const translateY = place.interpolate({ inputRange: [0, 1], outputRange: [-SLIDE_DISTANCE, 0] });
  return { translateY, swipe, notificationTapped };
}

function NotificationIcon({ data, user }: { data: PushData; user?: UserRecord }) {
  const config = useSelector(getConfig);
  if (data.from_webhook && config.EnablePostIconOverride === 'true' && data.use_user_icon !== 'true') {
    const own = data.override_icon_url && { uri: String(Client4.getAbsoluteUrl(data.override_icon_url)) };
    return <CachedImage source={own || require('../../assets/images/icons/webhook.jpg')} style={styles.icon} />;
  }
  if (user) return <ProfilePicture userId={user.id} size={ICON} />;
  return <Image source={require('../../assets/images/app-icon.png')} style={styles.icon} />;
}

function NotificationTitle({ message, data, user }: { message: string; data: PushData; user?: UserRecord }): ReactNode {
  const config = useSelector(getConfig);
  const channel = useSelector((state: StoreState) => getChannel(state, data.channel_id ?? ''));
  const nameDisplay = useSelector(getTeammateNameDisplaySetting);
  const plain = (title: string) => (
    <Text numberOfLines={1} style={styles.title}>
      {title}
    </Text>
  );
  if (data.version === 'v2') return data.channel_name ? plain(data.channel_name) : null;

  const override = config.EnablePostUsernameOverride === 'true' && data.override_username;
  const userName = override || (user && displayUsername(user, nameDisplay));
  if (!userName || !channel) return plain(message.split(':')[0] ?? '');
  return (
    <Text numberOfLines={1} style={styles.text}>
      <Text style={styles.title}>{userName}</Text>
      {isDirectChannel(channel) ? null : <FormattedText id="mobile.notification.in" />}
      {isDirectChannel(channel) ? null : channel.display_name}
    </Text>
  );
}

type NotificationProps = { componentId: string; notification: InAppNotification };

/**
 * A banner for what arrives while the app is open. A tap opens its channel. The app opens none by itself: it is there for
 * a host, which shows it with `showOverlay`.
 */
export function Notification({ componentId, notification }: NotificationProps) {
  const dispatch = useDispatch<Dispatch>();
  const { message, data, localNotification } = notification;
  const user = useSelector((state: StoreState) => getUser(state, data.sender_id ?? ''));
  const { translateY, swipe, notificationTapped } = useBanner(componentId, () => {
    if (localNotification) void dismissAllModals().then(popToRoot);
    else void dispatch(loadFromPushNotification(notification));
  });

  if (!message || typeof message !== 'string') return null;
  return (
    <Animated.View {...swipe.panHandlers} style={[styles.banner, { transform: [{ translateY }] }]}>
      <Pressable accessibilityRole="alert" onPress={notificationTapped} style={styles.content}>
        <NotificationIcon data={data} user={user} />
        <View style={styles.texts}>
          <NotificationTitle message={message} data={data} user={user} />
          <Text numberOfLines={1} style={styles.text}>
            {data.version === 'v2' ? message : message.replaceAll(':', '').trim()}
          </Text>
        </View>
      </Pressable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  // The status bar of an iPhone lies over the banner.
  banner: { width: '100%', height: isAndroid ? 68 : 88, backgroundColor: 'rgba(0,0,0,0.9)' },
  content: { flex: 1, flexDirection: 'row', paddingHorizontal: 12, paddingTop: isAndroid ? 17 : 37 },
  icon: { width: ICON, height: ICON, borderRadius: ICON / 2 },
  texts: { flex: 1, marginLeft: 12 },
  title: { color: 'white', fontSize: 14, fontWeight: '500' },
  text: { color: 'white', fontSize: 14 },
});
