import { memo, useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { RequestStatus } from '@/client/constants/values';
import { getPostIdsInChannel } from '@/entities/posts/selectors';
import { getListState } from '@/shell/chat/selectors';
import { getConnection } from '@/shell/device/device';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';

const HEIGHT = 38;
const SLIDE_TIME = 350;

/** Without a connection there is another bar that tells of it, and without posts the list itself does. */
const hasFailed = (state: StoreState, channelId: string): boolean =>
  Boolean(getListState(state, channelId).failed && getPostIdsInChannel(state, channelId)?.length) &&
  state.requests.general.websocket.status === RequestStatus.SUCCESS &&
  getConnection(state);

/** A bar that slides down over the posts while they could not be refreshed. */
export const RetryBarIndicator = memo(function RetryBarIndicator({ channelId }: { channelId: string }) {
  const failed = useSelector((state: StoreState) => hasFailed(state, channelId));
  const [height] = useState(() => new Animated.Value(0));
  const last = useRef(failed);
  useEffect(() => {
    if (last.current === failed) return;
    last.current = failed;
    const slide = Animated.timing(height, {
      toValue: failed ? HEIGHT : 0,
      duration: SLIDE_TIME,
      useNativeDriver: false,
    });
    slide.start();
  }, [height, failed]);

  return (
    <Animated.View aria-hidden={!failed} style={[styles.bar, { height }]}>
      <FormattedText id="mobile.retry_message" style={styles.text} />
    </Animated.View>
  );
});

const styles = StyleSheet.create({
  bar: {
    alignItems: 'center',
    backgroundColor: '#fb8000',
    flexDirection: 'row',
    overflow: 'hidden',
    paddingHorizontal: 10,
    position: 'absolute',
    top: 0,
    width: '100%',
  },
  text: { color: 'white', flex: 1, fontSize: 12 },
});
