import { BackHandler } from 'react-native';
import type { Off } from '../common';
import { addHandler, press } from './handlers';
import type { BackHandler as Handler } from './types';

let listening = false;

export function onBackPress(handler: Handler, place?: 'last'): Off {
  if (!listening) {
    listening = true;
    // When nobody takes the press, the system leaves the app.
    BackHandler.addEventListener('hardwareBackPress', () => press());
  }
  return addHandler(handler, place);
}
