import { Keyboard } from 'react-native';
import type { Fn, Off } from '../common';

export function keyboardHeight(): number {
  return Keyboard.metrics()?.height ?? 0;
}

export function onShow(listener: (event: { height: number }) => void): Off {
  return Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) => listener({ height: endCoordinates.height }));
}

export function onHide(listener: Fn): Off {
  return Keyboard.addListener('keyboardDidHide', () => listener());
}
