import { useEffect, useState } from 'react';
import { Text } from 'react-native';
import { getIconSet, glyphText, keepLoadingIconSet } from './families';
import type { GlyphProps } from './types';

/** An icon as text, so that it takes the colour and size of a text style. Empty until its font is there. */
export function Glyph({ family, name, size = 12, color, style, testID }: GlyphProps) {
  const [, setLoaded] = useState<string>();
  const set = getIconSet(family);
  const missing = !set;

  useEffect(() => {
    if (!missing) return;
    let shown = true;
    void keepLoadingIconSet(family).then(() => shown && setLoaded(family));
    return () => {
      shown = false;
    };
  }, [family, missing]);

  return (
    <Text
      aria-hidden
      selectable={false}
      allowFontScaling={false}
      testID={testID}
      style={[
        { fontSize: size },
        color !== undefined && { color },
        style,
        { fontFamily: set?.fontFamily, fontWeight: 'normal', fontStyle: 'normal' },
      ]}
    >
      {set ? glyphText(set, name) : ''}
    </Text>
  );
}
