import { Asset } from 'expo-asset';

type Face = [weight: number, name: string, upright: number, italic: number];

const roboto: Face[] = [
  [
    100,
    'Thin',
    require('../../../assets/fonts/Roboto-Thin.ttf'),
    require('../../../assets/fonts/Roboto-ThinItalic.ttf'),
  ],
  [
    300,
    'Light',
    require('../../../assets/fonts/Roboto-Light.ttf'),
    require('../../../assets/fonts/Roboto-LightItalic.ttf'),
  ],
  [
    400,
    'Regular',
    require('../../../assets/fonts/Roboto-Regular.ttf'),
    require('../../../assets/fonts/Roboto-RegularItalic.ttf'),
  ],
  [
    500,
    'Medium',
    require('../../../assets/fonts/Roboto-Medium.ttf'),
    require('../../../assets/fonts/Roboto-MediumItalic.ttf'),
  ],
  [
    700,
    'Bold',
    require('../../../assets/fonts/Roboto-Bold.ttf'),
    require('../../../assets/fonts/Roboto-BoldItalic.ttf'),
  ],
  [
    900,
    'Black',
    require('../../../assets/fonts/Roboto-Black.ttf'),
    require('../../../assets/fonts/Roboto-BlackItalic.ttf'),
  ],
];

const others: [name: string, file: number][] = [
  ['FiraSans-Regular', require('../../../assets/fonts/FiraSans-Regular.ttf')],
  ['FiraSans-ExtraBold', require('../../../assets/fonts/FiraSans-ExtraBold.ttf')],
  ['NotoSansJP-Bold', require('../../../assets/fonts/NotoSansJP-Bold.ttf')],
];

/**
 * Makes the fonts known to the page, which fetches each when it is first drawn. A face stands for all weights, and
 * nothing is thickened or slanted by the browser: the bold face would be made bold a second time.
 */
export function declareFonts(): void {
  // Without a browser's fonts (unit tests) the files have no address either.
  if (!document.fonts) return;
  const rules = [
    ':root { font-synthesis: none; }',
    ...roboto.flatMap(([weight, name, upright, italic]) => [
      rule(`Roboto-${name}`, upright),
      rule(`Roboto-${name}Italic`, italic),
      rule('Roboto', upright, String(weight)),
      rule('Roboto', italic, String(weight), 'italic'),
    ]),
    ...others.map(([name, file]) => rule(name, file)),
  ];
  const style = document.createElement('style');
  style.textContent = rules.join('\n');
  document.head.append(style);
}

function rule(family: string, file: number, weight = '100 900', style = 'normal'): string {
  const src = `url("${Asset.fromModule(file).uri}") format("truetype")`;
  return `@font-face { font-family: "${family}"; src: ${src}; font-weight: ${weight}; font-style: ${style}; font-display: swap; }`;
}
