import { memo, useEffect, useState } from 'react';
import { Animated, Easing, PixelRatio } from 'react-native';
import { useSelector } from 'react-redux';
import { EventEmitter } from '@/common/events';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { Typography } from '@/ui/styles/global-styles';

const MAX_WARNING_TIME = 5000;
const SLIDE_TIME = 200;
const LINE = 20;

/** A strip that opens for a while when a file could not be attached, and says why. */
export const UploadWarnings = memo(function UploadWarnings() {
  const intl = useIntl();
  const { colors } = useSelector(getTheme);
  const [height] = useState(() => new Animated.Value(0));
  const [warning, setWarning] = useState('');

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const slide = (lines: number) => {
      clearTimeout(timer);
      const toValue = lines * LINE * PixelRatio.getFontScale();
      const easing = toValue ? Easing.out(Easing.ease) : Easing.in(Easing.ease);
      Animated.timing(height, { toValue, duration: SLIDE_TIME, easing, useNativeDriver: false }).start();
    };
    const stops = [
      EventEmitter.on('fileMaxWarning', () => {
        setWarning(intl.formatMessage({ id: 'mobile.file_upload.max_warning' }));
        slide(1);
        timer = setTimeout(() => slide(0), MAX_WARNING_TIME);
      }),
      EventEmitter.on('fileSizeWarning', (text) => {
        // The name of the file has a line to itself.
        if (text) setWarning(text.replace(': ', ':\n'));
        slide(text ? 2 : 0);
      }),
    ];
    return () => {
      clearTimeout(timer);
      for (const stop of stops) stop();
    };
  }, [intl, height]);

  return (
    <Animated.View style={{ height, overflow: 'hidden' }} aria-live="polite">
      <Text
        testID="upload-warning"
        numberOfLines={2}
        style={{ ...Typography.Mini, lineHeight: LINE, color: colors.stateNegative, paddingHorizontal: 16 }}
      >
        {warning}
      </Text>
    </Animated.View>
  );
});
