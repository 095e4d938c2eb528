import { memo, useEffect, useRef, useState } from 'react';
import { Animated } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { IntlShape } from '@/i18n/IntlProvider';
import { useIntl } from '@/i18n/IntlProvider';
import { select } from '@/platform/device';
import { Text } from '@/platform/text';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

const HEIGHT = 20;
const OPEN_TIME = 200;
const CLOSE_TIME = 400;

export function getTypingText(intl: Pick<IntlShape, 'formatMessage'>, typing: readonly string[]): string {
  const last = typing.at(-1);
  if (last === undefined) return '';
  return typing.length === 1
    ? intl.formatMessage({ id: 'msg_typing.isTyping' }, { user: last })
    : intl.formatMessage({ id: 'msg_typing.areTyping' }, { users: typing.slice(0, -1).join(', '), last });
}

/** Says who else is writing, by their display names. */
export const TypingIndicator = memo(function TypingIndicator({ typing = [] }: { typing?: readonly string[] }) {
  const style = getStyleSheet(useSelector(getTheme));
  const intl = useIntl();
  const [height] = useState(() => new Animated.Value(0));
  const wasShown = useRef(false);
  const isShown = typing.length > 0;

  useEffect(() => {
    if (isShown === wasShown.current) return;
    wasShown.current = isShown;
    const toValue = isShown ? HEIGHT : 0;
    Animated.timing(height, { toValue, duration: isShown ? OPEN_TIME : CLOSE_TIME, useNativeDriver: false }).start();
  }, [isShown, height]);

  return (
    <Animated.View style={[style.box, { height }]} aria-live="polite">
      <Text numberOfLines={1} ellipsizeMode="tail" style={style.text} testID="typing">
        {getTypingText(intl, typing)}
      </Text>
    </Animated.View>
  );
});

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  box: { overflow: 'hidden' },
  text: {
    paddingLeft: 10,
    paddingTop: 3,
    marginBottom: select({ android: 5, ios: 2 }),
    fontSize: 11,
    color: colors.textHighlighted,
    backgroundColor: 'transparent',
  },
}));
