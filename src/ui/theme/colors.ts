import type { Theme } from '@/entities/preferences/theme';

export type ColorComponents = { red: number; green: number; blue: number; alpha: number };

const FUNCTIONAL = /^rgba?\((\d+),(\d+),(\d+)(?:,([\d.]+))?\)$/;

/** Reads "rgb(…)" and "rgba(…)" without blanks, and hexadecimal colours, whose own alpha digits are left out. */
export function getComponents(color: string): ColorComponents {
  const [, red, green, blue, alpha] = FUNCTIONAL.exec(color) ?? [];
  if (red !== undefined && green !== undefined && blue !== undefined) {
    return {
      red: Number.parseInt(red, 10),
      green: Number.parseInt(green, 10),
      blue: Number.parseInt(blue, 10),
      alpha: alpha === undefined ? 1 : Number.parseFloat(alpha),
    };
  }
  const digits = color.replace(/^#/, '');
  const hex = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits;
  const part = (start: number) => Number.parseInt(hex.slice(start, start + 2), 16) || 0;
  return { red: part(0), green: part(2), blue: part(4), alpha: 1 };
}

/** Colours take no exponents, which very small numbers are written with. */
function plainDecimal(value: number): string {
  const [digits = '', exponent] = String(value).split('e-');
  return exponent ? `0.${'0'.repeat(Number(exponent) - 1)}${digits.replace('.', '')}` : digits;
}

const toText = ({ red, green, blue, alpha }: ColorComponents): string =>
  `rgba(${red},${green},${blue},${plainDecimal(alpha)})`;

/** The colour with its alpha multiplied by the opacity. */
export function changeOpacity(color: string, opacity: number): string {
  const components = getComponents(color);
  return toText({ ...components, alpha: components.alpha * opacity });
}

/** A mix of two colours: ratio 0 is the first, 1 the second. */
export function blendColors(first: string, second: string, ratio: number): string {
  const from = getComponents(first);
  const to = getComponents(second);
  const mix = (name: keyof ColorComponents) => (1 - ratio) * from[name] + ratio * to[name];
  return toText({
    red: Math.floor(mix('red')),
    green: Math.floor(mix('green')),
    blue: Math.floor(mix('blue')),
    alpha: mix('alpha'),
  });
}

/** Whether dark text reads better on the colour than light text. */
export function isLightColor(color: string): boolean {
  const { red, green, blue } = getComponents(color);
  return 0.299 * red + 0.587 * green + 0.114 * blue > 140;
}

/** Builds once for each theme record; only the newest is kept. */
export function makeStyleFromTheme<T>(build: (theme: Theme) => T): (theme: Theme) => T {
  let last: { theme: Theme; result: T } | undefined;
  return (theme) => {
    if (last?.theme !== theme || last.result === undefined) last = { theme, result: build(theme) };
    return last.result;
  };
}
