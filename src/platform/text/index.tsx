import { Text as NativeText } from 'react-native';
import type { TextProps } from './types';
import { useFont } from './useFont';

export function Text({ style, children, ...props }: TextProps) {
  const [fontStyle, runs] = useFont(style, children);
  return (
    <NativeText {...props} style={fontStyle}>
      {runs}
    </NativeText>
  );
}

/** The phone reads texts in its own language. */
export function setLanguage(_locale: string): void {}
