import { makeImageSource } from './image-source';

export { keepLoadingIconSet } from './families';
export { Glyph } from './Glyph';

export const getImageSource = makeImageSource(async (glyph, fontFamily, size, color) => {
  const scale = Math.max(2, Math.ceil(window.devicePixelRatio || 1));
  const font = `${size * scale}px "${fontFamily}"`;
  await document.fonts.load(font, glyph);
  const canvas = document.createElement('canvas');
  canvas.width = size * scale;
  canvas.height = size * scale;
  const context = canvas.getContext('2d');
  if (!context) throw new Error('This browser draws no pictures.');
  context.font = font;
  context.fillStyle = color;
  context.textAlign = 'center';
  // The middle of the glyph itself: fonts differ in where they put it on the line.
  const { actualBoundingBoxAscent: up, actualBoundingBoxDescent: down } = context.measureText(glyph);
  context.fillText(glyph, canvas.width / 2, (canvas.height + up - down) / 2);
  return { uri: canvas.toDataURL(), width: size, height: size, scale };
});
