import { render } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { Provider } from 'react-redux';
import { legacy_createStore } from 'redux';
import { initialState } from '@/store/initial-state';
import { makeUser } from '@/testing/fixtures';
import { ChannelIcon } from '@/ui/images/ChannelIcon';

jest.mock('@/platform/image', () => ({ CachedImage: () => 'picture' }));
jest.mock('@/ui/people/ProfilePicture', () => ({
  ProfilePicture: ({ userId = 'nobody', statusView }: { userId?: string; statusView?: React.ReactNode }) => (
    <>
      {userId} {statusView}
    </>
  ),
}));

const people = ['me', 'ann', 'bob', 'cy', 'dan'].map((id) => makeUser(id));
const { users } = initialState.entities;
const state = { ...initialState, entities: { ...initialState.entities, users: { ...users, currentUserId: 'me' } } };

test.each<[string, ComponentProps<typeof ChannelIcon>, string]>([
  ['a direct channel by its name', { channelType: 'D', username: 'me__bob' }, 'bob'],
  ['a direct channel by its members', { channelType: 'D', channelMembers: people.slice(0, 2) }, 'ann'],
  ['a channel with oneself', { channelType: 'D', username: 'me__me' }, 'me'],
  ['a group of five', { channelType: 'G', channelMembers: people }, 'ann bob +3'],
  ['a group of three', { channelType: 'G', channelMembers: people.slice(0, 3) }, 'ann bob +1'],
  ['a group of three without oneself', { channelType: 'G', channelMembers: people.slice(1, 3) }, 'ann bob +1'],
  ['a group whose people are not loaded', { channelType: 'G' }, 'nobody nobody'],
  ['an open channel', { channelType: 'O', channelId: 'town' }, 'picture'],
  ['a channel with an avatar of its own', { channelType: 'O', avatar: 'own' }, ''],
])('the icon of %s', (_, props, shown) => {
  const { container } = render(
    <Provider store={legacy_createStore(() => state)}>
      <ChannelIcon {...props} />
    </Provider>,
  );
  expect(container.textContent?.replace(/\s+/g, ' ').trim()).toBe(shown);
});
