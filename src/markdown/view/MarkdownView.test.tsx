import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { getBulletWidth } from '@/markdown/view/blocks/MarkdownList';
import { getDocument } from '@/markdown/view/documents';
import { MarkdownView, type MarkdownViewProps } from '@/markdown/view/MarkdownView';
import { openURL } from '@/platform/linking';
import { goToScreen, showSearchModal } from '@/shell/navigation/navigation';
import { initialState } from '@/store/initial-state';
import type { StoreState } from '@/store/state';
import { makeChannel, makeUser } from '@/testing/fixtures';

jest.mock('@/platform/linking', () => ({
  ...jest.requireActual('@/platform/linking'),
  openURL: jest.fn(async () => {}),
}));
jest.mock('@/shell/navigation/navigation', () => ({
  dismissAllModals: async () => {},
  popToRoot: async () => {},
  goToScreen: jest.fn(async () => {}),
  showSearchModal: jest.fn(async () => {}),
}));

const { entities } = initialState;
const state: StoreState = {
  ...initialState,
  entities: {
    ...entities,
    general: { ...entities.general, credentials: { ...entities.general.credentials, url: 'https://chat.example' } },
    users: {
      ...entities.users,
      currentUserId: 'me',
      profiles: { ann: makeUser('ann'), me: makeUser('me', { notify_props: { mention_keys: 'lamp' } }) },
    },
    teams: { ...entities.teams, currentTeamId: 'team' },
    channels: {
      ...entities.channels,
      channels: { book: makeChannel('book', { display_name: 'The Books' }) },
      channelsInTeam: { team: new Set(['book']) },
    },
  },
};

function draw(value: string, props: Partial<MarkdownViewProps> = {}) {
  const store = legacy_createStore(() => state, applyMiddleware(thunk));
  return render(
    <Provider store={store}>
      <MarkdownView value={value} {...props} />
    </Provider>,
  ).container;
}

test.each<[string, string, Partial<MarkdownViewProps>?]>([
  ['hi @ANN. @nobody @constructor', 'hi @ann. @nobody @constructor'],
  ['~book- ~Book ~new', '~The Books- ~Book ~Brand new', { channelMentions: { new: { display_name: 'Brand new' } } }],
  ['a **b** `c` <i>', 'a b c <i>'],
  ['3. a\n4. b\n   - c', '3.a4.b•c'.replace('•', '◦')],
  ['see ~book and [the', 'see ~The Books and [the... See more', { showSeeMoreButton: true }],
  ['```\na\n```', '1a... See more', { showSeeMoreButton: true }],
  ['@ann ~book #tag', '@ann ~book #tag', { disableAtMentions: true, disableChannelLink: true, disableHashtags: true }],
  ['[update]: tomorrow', '[update]: tomorrow'],
  ['```"\\."\na: 1', '1\n2"\\."a:\u00a01'],
  ['#', '#'],
  ['bye', 'bye (edited)', { isEdited: true }],
  ['# bye', 'bye(edited)', { isEdited: true }],
])('%j is drawn as %j', (value, expected, props = {}) => {
  expect(draw(value, props).textContent).toBe(expected);
});

test('a long code block shows four lines and opens as a whole', () => {
  const code = 'a\nb\nc\nd\ne';
  expect(draw(`\`\`\`CPP\n${code}\n\`\`\``).textContent).toBe('1\n2\n3\n4C++abcd+1 more line');
  fireEvent.click(screen.getByText('b'));
  expect(goToScreen).toHaveBeenCalledWith('Code', 'C++ Code', { content: code });
});

test('links open outside by allowed schemes only, posts of the own server in the app', async () => {
  const onPermalinkPress = jest.fn();
  draw('[bad](javascript:alert) [file](file:///x) [post](https://chat.example/team/pl/abc) [good](HTTP://x.test/A)', {
    onPermalinkPress,
  });
  for (const name of ['bad', 'file', 'post', 'good']) {
    fireEvent.click(screen.getByText(name));
  }
  await waitFor(() => expect(openURL).toHaveBeenCalled());
  expect(openURL).toHaveBeenCalledTimes(1);
  expect(openURL).toHaveBeenCalledWith('http://x.test/A');
  expect(onPermalinkPress).toHaveBeenCalledWith('abc', 'team');
});

test('an address is a link that leads somewhere, however it begins, and a name with a role is none', async () => {
  draw('a.test/B\n\nГ.Бат/захирал/\n\nB.Bat/CEO/\n\nTel:99 11\n\nHttps://x.test');
  expect(screen.getAllByRole('link').map((link) => link.textContent)).toEqual(['a.test/B', 'Https://x.test']);
  fireEvent.click(screen.getByText('a.test/B'));
  await waitFor(() => expect(openURL).toHaveBeenCalledWith('http://a.test/B'));
});

test('a hashtag is searched for, unless the screen does something else with it', async () => {
  draw('#hello');
  fireEvent.click(screen.getByText('#hello'));
  await waitFor(() => expect(showSearchModal).toHaveBeenCalledWith('#hello'));
});

test('a message is parsed once, until something that it depends on changes', () => {
  const options = { mentionKeys: [], autolinkedUrlSchemes: ['http'], minimumHashtagLength: 3, isEdited: false };
  const first = getDocument('a', options);
  expect(getDocument('a', { ...options })).toBe(first);
  expect(getDocument('a', { ...options, mentionKeys: [] })).not.toBe(first);
  for (let index = 0; index < 400; index++) {
    getDocument(`other ${index}`, options);
  }
  expect(getDocument('a', options)).not.toBe(first);
});

test.each([
  [false, 1, 200, 15],
  [true, 1, 9, 16],
  [true, 98, 3, 34],
])('bullets of a list (ordered %p) from %p with %p items are %p wide', (ordered, start, count, width) => {
  expect(getBulletWidth(ordered, start, count)).toBe(width);
});
