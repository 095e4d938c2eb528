import type { StyleProp, TextStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { FormattedText } from '@/ui/FormattedText';

type PlainMessageProps = { text: string; isCut: boolean; style: StyleProp<TextStyle> };

/** The words of a bulletin as they were typed. */
export function PlainMessage({ text, isCut, style }: PlainMessageProps) {
  const { textDisabled } = useSelector(getTheme).colors;
  return (
    <Text style={style}>
      {text}
      {isCut && '... '}
      {isCut && <FormattedText id="mobile.bulletin.see.more" style={{ color: textDisabled }} />}
    </Text>
  );
}
