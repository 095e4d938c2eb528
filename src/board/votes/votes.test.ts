import { getChanges, tapVote } from '@/board/votes/votes';
import { VOTE_DOWN, VOTE_UP } from '@/entities/emoji/helpers';

const marks = (up: boolean, down: boolean) => ({ vote_up: up, vote_down: down });

test.each([
  ['none', marks(false, false), VOTE_UP, marks(true, false), { add: VOTE_UP }],
  ['the same', marks(false, true), VOTE_DOWN, marks(false, false), { remove: VOTE_DOWN }],
  ['the other', marks(true, false), VOTE_DOWN, marks(false, true), { add: VOTE_DOWN, remove: VOTE_UP }],
  ['both, from elsewhere', marks(true, true), VOTE_UP, marks(false, true), { remove: VOTE_UP }],
] as const)('a tap while the user holds %s', (_, held, tapped, next, changes) => {
  expect(tapVote(held, tapped)).toEqual(next);
  expect(getChanges(held, next, tapped)).toEqual(changes);
});
