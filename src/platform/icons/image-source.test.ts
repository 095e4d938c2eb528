import { makeImageSource } from './image-source';

test('an icon is drawn once for the same arguments, and an unknown one gives an empty picture', async () => {
  const drawn: string[] = [];
  const getImageSource = makeImageSource(async (glyph, fontFamily, size, color) => {
    drawn.push(`${glyph.codePointAt(0)?.toString(16)} ${fontFamily} ${size} ${color}`);
    if (color === 'broken') throw new Error('no canvas');
    return { uri: `data:${drawn.length}`, width: size, height: size, scale: 2 };
  });
  const warn = jest.spyOn(console, 'warn').mockImplementation();

  const home = await getImageSource('ambrell', 'arrow-left', 24, 'red');
  expect(await getImageSource('ambrell', 'arrow-left', 24, 'red')).toBe(home);
  await getImageSource('ambrell', '\uE910', 24, 'red');
  expect(drawn).toEqual(['e901 ambrell-icon 24 red', 'e910 ambrell-icon 24 red']);

  for (const size of [20, 24]) {
    expect(await getImageSource('ambrell', 'constructor', size, 'red')).toMatchObject({ width: size, height: size });
  }
  expect(warn).toHaveBeenCalledTimes(1);
  expect(await getImageSource('ambrell', 'arrow-left', 24, 'broken')).toMatchObject({ width: 24 });
  warn.mockRestore();
});
