import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Path, Svg } from '@/platform/svg';
import { moderateScale } from '@/posts/row/moderate-scale';

const OWN_TAIL = 'M48,35c-7-4-6-8.75-6-17.5C28,17.5,29,35,48,35z';
const OTHERS_TAIL = 'M38.484,35c0-8.75,1-13.5-6-17.5C51.484,17.5,52.484,35,38.484,35z';

export type BubbleProps = {
  color: string;
  isOwnerPost: boolean;
  /** Pictures reach to its edges, and it has no tail. The texts in it bring their own room, `bubbleInset`. */
  hasMedia?: boolean;
  /** Of the bar beside a reply. */
  replyBarStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** The coloured box round a message, with a tail towards its author. */
export function Bubble({ color, isOwnerPost, hasMedia = false, replyBarStyle, children }: BubbleProps) {
  return (
    <View
      style={[
        styles.bubble,
        isOwnerPost ? styles.own : styles.others,
        !hasMedia && bubbleInset,
        { backgroundColor: color },
      ]}
    >
      {color !== 'transparent' && !hasMedia && (
        <Svg
          width={TAIL_WIDTH}
          height={TAIL_HEIGHT}
          viewBox="32.484 17.5 15.515 17.5"
          aria-hidden
          style={isOwnerPost ? styles.ownTail : styles.othersTail}
        >
          <Path d={isOwnerPost ? OWN_TAIL : OTHERS_TAIL} fill={color} />
        </Svg>
      )}
      {replyBarStyle ? <View style={replyBarStyle} /> : null}
      <View style={hasMedia ? styles.mediaContent : styles.content}>{children}</View>
    </View>
  );
}

const TAIL_WIDTH = moderateScale(15.5, 0.6);
const TAIL_HEIGHT = moderateScale(17.5, 0.6);
const tail = { position: 'absolute', zIndex: -1 } as const;
const STICKS_OUT = moderateScale(-6, 0.5);

const MAX_WIDTH = moderateScale(250, 2);
const SIDE = moderateScale(10, 2);

/** The room between the words of a message and the edge of its bubble. */
export const bubbleInset = {
  paddingBottom: moderateScale(7, 2),
  paddingHorizontal: SIDE,
  paddingTop: moderateScale(5, 2),
};

const styles = StyleSheet.create({
  bubble: {
    borderRadius: 10,
    flexDirection: 'row',
    marginBottom: moderateScale(7, 2),
    maxWidth: '80%',
    // The tail stays between the bubble and what lies behind it.
    zIndex: 0,
  },
  own: { marginLeft: 10 },
  others: { marginRight: 10 },
  ownTail: { ...tail, bottom: 0, right: STICKS_OUT },
  othersTail: { ...tail, left: STICKS_OUT, top: 0 },
  content: { flexShrink: 1, maxWidth: MAX_WIDTH - 2 * SIDE },
  mediaContent: { flexShrink: 1, maxWidth: MAX_WIDTH },
});
