import type { View } from 'react-native';
import type { AnyFile } from '@/entities/files/kinds';
import { dismiss } from '@/platform/keyboard';
import { showModalOverCurrentContext } from '@/shell/navigation/navigation';

/** A picture that is no file of a post, with what is known of it. */
export type CaptionedFile = {
  caption: string;
  /** At full size. */
  dimensions?: Partial<{ width: number; height: number }>;
  source: { uri: string };
  data: AnyFile;
};

export type PictureViews = readonly (View | null | undefined)[];
export type Frame = { x: number; y: number; width: number; height: number };
export type ItemMeasures = { origin: Frame };
export type GetItemMeasures = (index: number, callback: (measures: ItemMeasures | null) => void) => void;

/** Opens the viewer on the whole screen. The picture grows out of its place, and goes back there when it is closed. */
export function previewImageAtIndex(views: PictureViews, index: number, files: readonly CaptionedFile[]): void {
  const getItemMeasures: GetItemMeasures = (item, callback) => {
    const view = views[item];
    if (!view) {
      callback(null);
      return;
    }
    view.measure((_x, _y, width, height, pageX, pageY) => {
      // A view that has left the screen measures nothing.
      callback(width ? { origin: { x: pageX, y: pageY, width, height } } : null);
    });
  };
  getItemMeasures(index, (measures) => {
    dismiss();
    requestAnimationFrame(() => {
      const passProps = { index, origin: measures?.origin, files, getItemMeasures };
      void showModalOverCurrentContext('ImagePreview', passProps, { statusBar: { style: 'light' } });
    });
  });
}
