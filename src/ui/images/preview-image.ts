import type { View } from 'react-native';
import type { AnyFile } from '@/entities/files/kinds';
import { dismiss } from '@/platform/keyboard';
import { showModalOverCurrentContext } from '@/shell/navigation/navigation';

export type PictureViews = readonly (View | null | undefined)[];
export type Frame = { x: number; y: number; width: number; height: number };
export type ItemMeasures = { origin: Frame };
export type GetItemMeasures = (index: number, callback: (measures: ItemMeasures | null) => void) => void;

/** Those of the open viewer, which flies back to the picture that it shows last. */
let shownViews: PictureViews = [];

const getItemMeasures: GetItemMeasures = (index, callback) => {
  const view = shownViews[index];
  if (!view) {
    callback(null);
    return;
  }
  view.measure((_x, _y, width, height, pageX, pageY) => {
    // A view that has left the screen measures nothing.
    callback(width === undefined ? null : { origin: { x: pageX, y: pageY, width, height } });
  });
};

/** Opens the viewer on the whole screen, starting from the picture that was tapped. */
export function previewImageAtIndex(views: PictureViews, index: number, files: readonly AnyFile[]): void {
  shownViews = views;
  getItemMeasures(index, (measures) => {
    if (!measures) return;
    dismiss();
    requestAnimationFrame(() => {
      void showModalOverCurrentContext('ImagePreview', {
        index,
        ...measures,
        target: { x: 0, y: 0, opacity: 1 },
        files,
        getItemMeasures,
      });
    });
  });
}
