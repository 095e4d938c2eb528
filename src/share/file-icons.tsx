import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Path, Svg } from '@/platform/svg';

export type FileIconProps = { width: number; height: number };

const COLOR = '#1875F0';

/** A sheet of paper whose corner is folded over. */
const PAGE = ['M8.67 0H24V32H0V8.67ZM9.22 1.33 1.33 9.22V30.67H22.67V1.33Z', 'M0.6 8H8V0.6L9.33 0V9.33H0Z'].join('');

const bar = (x: number, y: number, width: number, height = 1.33) => `M${x} ${y}h${width}v${height}h${-width}Z`;
const frame = (x: number, y: number, width: number, height: number) =>
  `${bar(x, y, width, height)}${bar(x + 1, y + 1, width - 2, height - 2)}`;

/** A line of writing, with round ends. */
const writing = (x: number, bottom: number) =>
  `M${x + 0.67} ${bottom - 1.33}H19.33a0.67 0.67 0 0 1 0 1.33H${x + 0.67}a0.67 0.67 0 0 1 0-1.33Z`;

type PageProps = FileIconProps & { paths: string[]; page?: string; viewBox?: string; children?: ReactNode };

function Page({ width, height, paths, page = PAGE, viewBox = '0 0 24 32', children }: PageProps) {
  return (
    <View style={{ width, height, alignItems: 'flex-start', justifyContent: 'center' }}>
      <Svg width={width} height={height} viewBox={viewBox} aria-hidden>
        {[page, ...paths].map((path) => (
          <Path key={path} d={path} fillRule="evenodd" fill={COLOR} />
        ))}
        {children}
      </Svg>
    </View>
  );
}

const ROWS = [15, 18.9, 22.8];
const TABLE = bar(5, 14, 14, 12.7) + ROWS.map((y) => bar(6, y, 3, 2.9) + bar(10, y, 8, 2.9)).join('');
export const ExcelSvg = (size: FileIconProps) => <Page {...size} paths={[TABLE]} />;

const LINES = [writing(12, 8), ...[12, 16, 20, 24, 28].map((bottom) => writing(4, bottom))].join('');
export const GenericSvg = (size: FileIconProps) => <Page {...size} paths={[LINES]} />;

const RIBBON = 'M12 15C11.4 12.6 9.6 13.2 10.4 16S15 25 18 25 19.6 22 15.6 22 6 24.6 5.2 27 7.6 29 9 26 12.6 18 12 15Z';
export const PdfSvg = (size: FileIconProps) => (
  <Page {...size} paths={[]}>
    <Path d={RIBBON} fill="none" stroke={COLOR} strokeWidth={1.33} />
  </Page>
);

const SLIDES = [0, 1, 2].map((place) => frame(6 + 2.36 * place, 13 + 2.36 * place, 7.1, 8.3));
export const PptSvg = (size: FileIconProps) => <Page {...size} paths={SLIDES} />;

const TEETH = Array.from({ length: 13 }, (_, place) => bar(place % 2 ? 14.67 : 12, 12.3 + 1.33 * place, 2.67));
const TAB = [frame(13, 4, 3.4, 6), 'M10 11.3 12 8.6H13.3L11.3 11.3Z', 'M19.4 11.3 17.4 8.6H16.1L18.1 11.3Z'];
const LOWER_PAGE =
  'M8.67 0.32H24V32.32H0V8.99ZM9.22 1.65 1.33 9.54V30.99H22.67V1.65ZM0.6 8.32H8V0.92L9.33 0.32V9.65H0Z';
export const ZipSvg = (size: FileIconProps) => (
  <Page {...size} page={LOWER_PAGE} viewBox="0 0 24 33" paths={[...TEETH, ...TAB]} />
);

const ICONS = new Map([
  ['csv', ExcelSvg],
  ['pdf', PdfSvg],
  ['ppt', PptSvg],
  ['pptx', PptSvg],
  ['xls', ExcelSvg],
  ['xlsx', ExcelSvg],
  ['zip', ZipSvg],
]);

/** What a file is, as far as its name tells. */
export function FileIcon({ extension, ...size }: FileIconProps & { extension: string }) {
  const Icon = ICONS.get(extension) ?? GenericSvg;
  return <Icon {...size} />;
}
