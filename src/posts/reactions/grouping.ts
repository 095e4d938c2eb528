import type { Dict, ReactionRecord, UserRecord } from '@/client/records';

type Reactions = Dict<ReactionRecord> | null | undefined;
type ReactionsByName = ReadonlyMap<string, readonly ReactionRecord[]>;
export type ReactionGroup = { name: string; count: number; reactions: readonly ReactionRecord[] };

/** Names the entry that stands for all reactions of a post together. */
export const ALL_EMOJIS = 'all_emojis';

/** The reactions of each emoji, both in the order in which they came. */
export function getReactionsByName(reactions: Reactions): ReactionsByName {
  const byName = new Map<string, ReactionRecord[]>();
  for (const reaction of Object.values(reactions ?? {})) {
    const group = byName.get(reaction.emoji_name);
    if (group) group.push(reaction);
    else byName.set(reaction.emoji_name, [reaction]);
  }
  return byName;
}

/** The most frequent emoji first, then by name. */
const compareReactions = (a: ReactionGroup, b: ReactionGroup): number =>
  b.count - a.count || a.name.localeCompare(b.name);

const sortReactionsByName = (byName: ReactionsByName): ReactionGroup[] =>
  [...byName].map(([name, reactions]) => ({ name, count: reactions.length, reactions })).sort(compareReactions);

export const sortReactions = (byName: ReactionsByName): ReactionRecord[] =>
  sortReactionsByName(byName).flatMap(({ reactions }) => reactions);

export function getSortedReactionsForHeader(byName: ReactionsByName): Pick<ReactionGroup, 'name' | 'count'>[] {
  const groups = sortReactionsByName(byName);
  return [{ name: ALL_EMOJIS, count: groups.reduce((sum, { count }) => sum + count, 0) }, ...groups];
}

export const getUniqueUserIds = (reactions: Reactions): string[] => [
  ...new Set(Object.values(reactions ?? {}).map(({ user_id }) => user_id)),
];

export const generateUserProfilesById = (profiles: readonly UserRecord[] = []): ReadonlyMap<string, UserRecord> =>
  new Map(profiles.map((profile) => [profile.id, profile]));

export const getMissingUserIds = (profiles: ReadonlyMap<string, UserRecord>, userIds: readonly string[]): string[] =>
  userIds.filter((id) => !profiles.has(id));
