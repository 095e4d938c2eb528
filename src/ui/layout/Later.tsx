import { type ReactNode, useEffect, useState } from 'react';
import { View } from 'react-native';
import { afterPainting } from '@/platform/painting';

/** Only keeps room in the first picture of a screen, which shows sooner that way, and draws its children right after. */
export function Later({ height, children }: { height: number; children: ReactNode }) {
  const [isDrawn, draw] = useState(false);
  useEffect(() => afterPainting(() => draw(true)), []);
  return isDrawn ? children : <View style={{ height }} />;
}
