import { readPick } from '@/composer/keyboards/picks';

const photo = { uri: 'file:///a.jpg' };

test.each([
  ['GifPicker', { uri: 'https://gifs.example/cat.gif' }, { post: { message: 'https://gifs.example/cat.gif' } }],
  ['GifPicker', { uri: '' }, null],
  ['StickerPicker', 'wave', { post: { type: 'custom_sticker', props: { stickerId: 'wave' } } }],
  ['StickerPicker', '', null],
  ['PhotoPicker', [photo], { files: [photo] }],
  ['PhotoPicker', { error: 'a.mov', callBack: 'onShowFileSizeWarning' }, { kind: 'tooLarge', fileName: 'a.mov' }],
  ['PhotoPicker', { error: 'a.mov', callBack: 'handleSendMessage' }, null],
])('%s reports %j', (keyboard, payload, expected) => {
  const pick = readPick(keyboard, payload);
  if (expected) expect(pick).toMatchObject(expected);
  else expect(pick).toBeNull();
});
