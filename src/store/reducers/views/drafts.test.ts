import type { AnyAction } from '@/client/actions/types';
import { channel } from '@/store/reducers/views/channel';
import { thread } from '@/store/reducers/views/thread';
import type { DraftEntry } from '@/store/state';
import { replay } from '@/testing/replay';

const file = (clientId: string) => ({ clientId, localPath: `/${clientId}`, name: clientId });
const attach = (place: object, ...ids: string[]) => ({
  type: 'SET_TEMP_UPLOAD_FILES_FOR_POST_DRAFT',
  clientIds: ids.map(file),
  ...place,
});

const places: [string, object, (actions: AnyAction[]) => DraftEntry | undefined, () => object][] = [
  [
    'channel',
    { channelId: 'town', rootId: '' },
    (actions) => replay(channel, actions).drafts.town,
    () => replay(thread, [attach({ channelId: 'town', rootId: '' }, 'a')]).drafts,
  ],
  [
    'thread',
    { channelId: 'town', rootId: 'root' },
    (actions) => replay(thread, actions).drafts.root,
    () => replay(channel, [attach({ channelId: 'town', rootId: 'root' }, 'a')]).drafts,
  ],
];

describe.each(places)('the draft of a %s', (_, place, draftAfter, otherDrafts) => {
  const states = (actions: AnyAction[]) =>
    draftAfter([attach(place, 'a', 'b'), ...actions])?.files.map(
      ({ clientId, id, localPath, loading, failed }) =>
        `${id ?? clientId} ${localPath}${loading ? ' loading' : ''}${failed ? ' failed' : ''}`,
    );
  const fail = { type: 'UPLOAD_FILES_FAILURE', clientIds: ['b'], ...place };

  test.each<[string, AnyAction[], string[]]>([
    ['new files load', [], ['a /a loading', 'b /b loading']],
    [
      'an uploaded file becomes the server’s record and keeps its local copy',
      [{ type: 'RECEIVED_UPLOAD_FILES', data: [{ id: 'f1', clientId: 'a', name: 'a' }], ...place }, fail],
      ['f1 /a', 'b /b failed'],
    ],
    [
      'a failed one can be tried again',
      [fail, { type: 'RETRY_UPLOAD_FILE_FOR_POST', clientId: 'b', ...place }],
      ['a /a loading', 'b /b loading'],
    ],
    [
      'the failed ones can be cleared',
      [fail, { type: 'CLEAR_FAILED_FILES_FOR_POST_DRAFT', ...place }],
      ['a /a loading'],
    ],
    ['one can be removed', [{ type: 'REMOVE_FILE_FROM_POST_DRAFT', clientId: 'a', ...place }], ['b /b loading']],
    ['the last can be removed', [{ type: 'REMOVE_LAST_FILE_FROM_POST_DRAFT', ...place }], ['a /a loading']],
    ['all can be cleared', [{ type: 'CLEAR_FILES_FOR_POST_DRAFT', ...place }], []],
  ])('%s', (_name, actions, expected) => {
    expect(states(actions)).toEqual(expected);
  });

  test('its files are in no other draft', () => {
    expect(otherDrafts()).toEqual({});
  });
});

test('typing keeps the files, sending empties the draft, and opening a place keeps what was written', () => {
  const written = replay(channel, [
    attach({ channelId: 'town' }, 'a'),
    { type: 'POST_DRAFT_CHANGED', channelId: 'town', draft: 'hello' },
    { type: 'SELECT_CHANNEL', data: 'town' },
    { type: 'SELECT_CHANNEL', data: 'lab' },
    { type: 'SELECT_CHANNEL', data: '' },
  ]);
  expect(written.drafts).toMatchObject({ town: { draft: 'hello', files: [{ clientId: 'a' }] }, lab: { draft: '' } });
  expect(Object.keys(written.drafts)).toEqual(['town', 'lab']);
  const sent = replay(channel, [{ type: 'SET_POST_DRAFT', channelId: 'town', draft: '', files: [] }], written);
  expect(sent.drafts.town).toEqual({ draft: '', cursorPosition: 0, files: [] });
});
