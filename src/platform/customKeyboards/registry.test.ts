import { addHost, registerKeyboard, reportPick } from './registry';

test('a pick goes to the newest host that shows this keyboard', () => {
  registerKeyboard('gifs', () => () => null);
  const picked: string[] = [];
  const open = (name: string, shown?: string) =>
    addHost({ shows: () => shown, pick: (_, payload) => picked.push(`${name} ${payload}`) });
  const hosts = [open('below', 'gifs'), open('above', 'gifs'), open('other', 'stickers'), open('closed')];
  reportPick('gifs', 1);
  hosts[1]?.remove();
  reportPick('gifs', 2);
  reportPick('photos', 3);
  expect(picked).toEqual(['above 1', 'below 2']);
});
