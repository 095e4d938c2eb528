import type { Dict, ReactionRecord } from '@/client/records';
import { VOTE_DOWN, VOTE_UP } from '@/entities/emoji/helpers';

export type Vote = typeof VOTE_UP | typeof VOTE_DOWN;

/** The votes that one person has on a post. Two at once can only come from somewhere else. */
export type Marks = Readonly<Record<Vote, boolean>>;

export const opposite = (vote: Vote): Vote => (vote === VOTE_UP ? VOTE_DOWN : VOTE_UP);

/** What a tap asks for: a vote that is held is taken back, any other takes the place of the one before. */
export function tapVote(marks: Marks, vote: Vote): Marks {
  if (marks[vote]) return { ...marks, [vote]: false };
  return vote === VOTE_UP ? { vote_up: true, vote_down: false } : { vote_up: false, vote_down: true };
}

export function countVotes(reactions: Dict<ReactionRecord> | null | undefined, userId: string) {
  const counts = { vote_up: 0, vote_down: 0 };
  const marks = { vote_up: false, vote_down: false };
  for (const { emoji_name, user_id } of Object.values(reactions ?? {})) {
    if (emoji_name !== VOTE_UP && emoji_name !== VOTE_DOWN) continue;
    counts[emoji_name] += 1;
    if (user_id === userId) marks[emoji_name] = true;
  }
  return { counts, marks };
}
