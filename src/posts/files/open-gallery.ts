import { Dimensions } from 'react-native';
import { isPicture } from '@/entities/files/kinds';
import { dismiss } from '@/platform/keyboard';
import type { Options } from '@/platform/navigation/types';
import type { GalleryFile } from '@/posts/files/gallery-files';
import { goToScreen } from '@/shell/navigation/navigation';

const SLIDE = 300;
const FADE = 200;
const BLACK = '#000';

/** Opens the viewer at one of the files. A picture fades in; anything else comes from below. */
export function openGalleryAtIndex(index: number, files: readonly GalleryFile[]): void {
  dismiss();
  requestAnimationFrame(() => {
    const { height } = Dimensions.get('window');
    const options: Options = {
      layout: {
        backgroundColor: BLACK,
        componentBackgroundColor: BLACK,
        orientation: ['portrait', 'landscape'],
      },
      statusBar: { style: 'light' },
      // The viewer draws its own, which comes and goes without moving the picture.
      topBar: { visible: false, background: { color: BLACK } },
      animations: {
        push: isPicture(files[index])
          ? { alpha: { from: 0, to: 1, duration: FADE } }
          : { translationY: { from: height, to: 0, duration: SLIDE } },
        pop: { alpha: { from: 1, to: 0, duration: FADE } },
      },
    };
    void goToScreen('Gallery', '', { index, files }, options);
  });
}
