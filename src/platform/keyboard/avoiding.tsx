import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { keyboardHeight, onHide, onShow } from './events';
import { revealFocused } from './reveal';
import type { KeyboardBarProps, KeyboardScrollViewProps } from './types';

/** How much of the window's lower part the keyboard covers now. */
export function useKeyboardHeight(): number {
  const [height, setHeight] = useState(keyboardHeight);
  useEffect(() => {
    const show = onShow((event) => setHeight(event.height));
    const hide = onHide(() => setHeight(0));
    return () => {
      show.remove();
      hide.remove();
    };
  }, []);
  return height;
}

export function KeyboardScrollView({ ref, contentContainerStyle, children, ...props }: KeyboardScrollViewProps) {
  const view = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const height = useKeyboardHeight();
  useImperativeHandle(ref, () => ({ scrollTo: (y) => view.current?.scrollTo({ y, animated: true }) }));
  useEffect(() => {
    if (height > 0) revealFocused(view.current, content.current);
  }, [height]);
  // The toolkit's type of this property leaves out that a ref starts empty.
  const inner: object = { innerViewRef: content };
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      {...props}
      ref={view}
      {...inner}
      contentContainerStyle={[contentContainerStyle, height > 0 && { paddingBottom: height }]}
    >
      {children}
    </ScrollView>
  );
}

export function KeyboardBar({ children, style, testID }: KeyboardBarProps) {
  const height = useKeyboardHeight();
  return (
    <View testID={testID} style={[style, height > 0 && { marginBottom: height }]}>
      {children}
    </View>
  );
}
