import { useEffect } from 'react';
import { useSteady } from '@/common/useSteady';
import type { KeyboardId } from '@/composer/keyboards/ids';
import { type KeyboardProps, registerCustomKeyboards } from '@/composer/keyboards/keyboards';
import { dismissKeyboard, KeyboardHost, onResigned } from '@/platform/customKeyboards';
import type { KeyboardHostProps } from '@/platform/customKeyboards/types';
import { useBackPress } from '@/ui/screens/useBackPress';

export type CustomKeyboardProps = {
  kbInputRef: KeyboardHostProps['inputRef'];
  /** Without one the system's keyboard has the place. */
  kbComponent?: KeyboardId;
  kbInitialProps: KeyboardProps;
  onItemSelected: NonNullable<KeyboardHostProps['onItemSelected']>;
  onKeyboardResigned: () => void;
  screenId: string;
};

registerCustomKeyboards();

/** Shows one of the app's own keyboards in place of the system's. */
export function CustomKeyboard(props: CustomKeyboardProps) {
  const { kbComponent } = props;
  const resign = useSteady(props.onKeyboardResigned);
  useEffect(() => {
    const resigned = onResigned(resign);
    return () => resigned.remove();
  }, [resign]);
  useBackPress(props.screenId, kbComponent !== undefined, dismissKeyboard);
  return (
    <KeyboardHost
      inputRef={props.kbInputRef}
      component={kbComponent}
      initialProps={props.kbInitialProps}
      onItemSelected={props.onItemSelected}
    />
  );
}
