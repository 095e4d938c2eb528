import { matchDeepLink, removeProtocol } from '@/shell/links/match-deep-link';

const SERVER = 'https://chat.test';

test('finds links to channels and posts of the own server', () => {
  const channel = { type: 'channel', teamName: 'acme', channelName: 'lobby' };
  const post = { type: 'permalink', teamName: 'acme', postId: 'abc123' };
  expect(matchDeepLink(`${SERVER}/acme/channels/lobby`, SERVER, '')).toEqual(channel);
  expect(matchDeepLink('http://chat.test/acme/channels/lobby', SERVER, '')).toEqual(channel);
  expect(matchDeepLink('/acme/pl/abc123', SERVER, '')).toEqual(post);
  expect(matchDeepLink('/acme/pl/abc123', '', SERVER)).toEqual(post);
  expect(matchDeepLink(`${SERVER}/acme/channels/lobby?x=1 and more`, SERVER)).toMatchObject({
    channelName: 'lobby?x=1',
  });
  // The dot of a host stands for itself.
  expect(matchDeepLink('https://chatxtest/acme/pl/abc123', SERVER)).toBeNull();
  expect(matchDeepLink('', SERVER)).toBeNull();
  expect(matchDeepLink('/acme/pl/abc123', '', '')).toBeNull();
});

test('takes the scheme off an address', () => {
  expect(['https://a.b', '//a.b', 'mailto:a'].map(removeProtocol)).toEqual(['a.b', 'a.b', 'mailto:a']);
});
