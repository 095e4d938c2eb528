import { themes } from '@/entities/preferences/theme';
import { mergeOptions } from '@/platform/navigation';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { blendColors, changeOpacity } from '@/ui/theme/colors';
import { getKeyboardAppearanceFromTheme, makeStyleSheetFromTheme, setNavigatorStyles } from '@/ui/theme/theme';

jest.mock('@/platform/navigation', () => ({ mergeOptions: jest.fn() }));

test.each([
  ['#000', 0.2, 'rgba(0,0,0,0.2)'],
  ['#F55536', 0.16, 'rgba(245,85,54,0.16)'],
  ['abc', 1, 'rgba(170,187,204,1)'],
  ['#00000063', 0.5, 'rgba(0,0,0,0.5)'],
  ['rgb(10,20,30)', 0.5, 'rgba(10,20,30,0.5)'],
  ['rgba(38,38,38,0.7)', 0.1, 'rgba(38,38,38,0.06999999999999999)'],
  ['rgba(0,0,0,0.00000012)', 1, 'rgba(0,0,0,0.00000012)'],
])('%s at opacity %p is %s', (color, opacity, expected) => {
  expect(changeOpacity(color, opacity)).toBe(expected);
});

test.each([
  ['#FFFFFF', '#262626', 0.3, 'rgba(189,189,189,1)'],
  ['#121212', '#F5F5F5', 0.3, 'rgba(86,86,86,1)'],
  ['rgba(0,0,0,0.2)', '#FFFFFF', 0.5, 'rgba(127,127,127,0.6)'],
])('%s and %s mix at %p to %s', (first, second, ratio, expected) => {
  expect(blendColors(first, second, ratio)).toBe(expected);
});

test('styles are made once for each theme record', () => {
  const build = jest.fn(({ colors }) => ({ text: { color: colors.textMuted } }));
  const getStyleSheet = makeStyleSheetFromTheme(build);
  expect(getStyleSheet(themes.default)).toBe(getStyleSheet(themes.default));
  expect(build).toHaveBeenCalledTimes(1);
  expect(getStyleSheet(themes.dark).text.color).toBe(themes.dark.colors.textMuted);

  expect(globalStylesWithTheme(themes.dark).oauthButtonDisabled.backgroundColor).toBe('#1F1F1F50');
  expect(globalStylesWithTheme(themes.default).signupButtonText).toMatchObject({
    fontSize: 14,
    lineHeight: 20,
    letterSpacing: -0.16,
    fontWeight: '700',
  });
});

test('the bars of a screen take the colours of the theme', () => {
  const backButton = { color: themes.dark.colors.textHighlighted };
  setNavigatorStyles('Channel', themes.dark);
  expect(mergeOptions).toHaveBeenLastCalledWith('Channel', {
    topBar: expect.objectContaining({ backButton, background: { color: themes.dark.colors.layoutTop } }),
    layout: expect.anything(),
    bottomTabs: { backgroundColor: themes.dark.colors.layoutTop },
  });
  setNavigatorStyles('Settings', themes.dark);
  expect(mergeOptions).toHaveBeenLastCalledWith(
    'Settings',
    expect.objectContaining({ topBar: expect.not.objectContaining({ backButton }) }),
  );
  expect([themes.default, themes.dark].map(getKeyboardAppearanceFromTheme)).toEqual(['light', 'dark']);
});
