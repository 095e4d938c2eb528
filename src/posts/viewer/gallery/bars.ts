/** How much of the screen the bars of the gallery take. */
const HEADER = { portrait: 64, landscape: 46 };
const FOOTER = { portrait: 84, landscape: 64 };

export const barHeights = ({ width, height }: { width: number; height: number }) => {
  const held = width > height ? 'landscape' : 'portrait';
  return { header: HEADER[held], footer: FOOTER[held] };
};
