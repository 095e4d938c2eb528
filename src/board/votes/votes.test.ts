import { tapVote } from '@/board/votes/votes';
import { VOTE_DOWN, VOTE_UP } from '@/entities/emoji/helpers';

const marks = (up: boolean, down: boolean) => ({ vote_up: up, vote_down: down });

test.each([
  ['none', marks(false, false), VOTE_UP, marks(true, false)],
  ['the same', marks(false, true), VOTE_DOWN, marks(false, false)],
  ['the other', marks(true, false), VOTE_DOWN, marks(false, true)],
  ['both, from elsewhere', marks(true, true), VOTE_UP, marks(false, true)],
] as const)('a tap while the user holds %s', (_, held, tapped, next) => {
  expect(tapVote(held, tapped)).toEqual(next);
});
