import type { ReactElement } from 'react';
import { Touchable, type TouchableProps } from '@/ui/touch/Touchable';

/** Makes its child pressable, or leaves it as it is. */
export function ConditionalTouchable({
  touchable,
  children,
  ...rest
}: Omit<TouchableProps, 'children'> & { touchable: boolean; children: ReactElement }) {
  return touchable ? <Touchable {...rest}>{children}</Touchable> : children;
}
