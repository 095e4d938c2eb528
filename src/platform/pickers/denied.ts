import { alert } from '../alert';
import { openSettings } from '../linking';
import type { Media, Picked } from './types';

/** Says why no picker opens, and offers the way to the settings. */
export function refuse({ permissionDenied }: Media): Picked {
  if (!permissionDenied) return { error: 'The permission was not granted.' };
  const { title, text, reTryTitle, okTitle } = permissionDenied;
  alert(title, text, [
    { text: okTitle, style: 'cancel' },
    { text: reTryTitle, onPress: openSettings },
  ]);
  return { didCancel: true };
}
