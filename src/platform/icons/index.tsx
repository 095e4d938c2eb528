import * as Font from 'expo-font';
import { makeImageSource } from './image-source';

export { keepLoadingIconSet } from './families';
export { Glyph } from './Glyph';

export const getImageSource = makeImageSource((glyph, fontFamily, size, color) =>
  Font.renderToImageAsync(glyph, { fontFamily, size, color }),
);
