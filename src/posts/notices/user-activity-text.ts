import { POST_TYPES } from '@/client/constants/posts';
import type { UserRecord } from '@/client/records';
import type { UserActivity, UserActivityEntry } from '@/posts/notices/user-activity';

/** By type, the part of the message ids that tells what happened. */
export type Activity = `${'joined' | 'added_to' | 'removed_from' | 'left'}_${'channel' | 'team'}`;

const ACTIVITY_KEYS: ReadonlyMap<string, Activity> = new Map([
  [POST_TYPES.JOIN_CHANNEL, 'joined_channel'],
  [POST_TYPES.ADD_TO_CHANNEL, 'added_to_channel'],
  [POST_TYPES.REMOVE_FROM_CHANNEL, 'removed_from_channel'],
  [POST_TYPES.LEAVE_CHANNEL, 'left_channel'],
  [POST_TYPES.JOIN_TEAM, 'joined_team'],
  [POST_TYPES.ADD_TO_TEAM, 'added_to_team'],
  [POST_TYPES.REMOVE_FROM_TEAM, 'removed_from_team'],
  [POST_TYPES.LEAVE_TEAM, 'left_team'],
]);

type Reader = { id: string; username: string; showJoinLeave: boolean };

const isReader = ({ id, username }: Reader, user: string | undefined): boolean => user === id || user === username;

/** The sentences to show, each with its people. All who were removed come last, in one sentence. */
export function chooseSentences(messageData: readonly UserActivityEntry[], reader: Reader): UserActivityEntry[] {
  const shown = messageData.flatMap((entry) => {
    if (reader.showJoinLeave || entry.actorId === reader.id) return [entry];
    return entry.userIds.includes(reader.id) ? [{ ...entry, userIds: [reader.id] }] : [];
  });
  const isRemoval = ({ postType }: UserActivityEntry) => postType === POST_TYPES.REMOVE_FROM_CHANNEL;
  const removed = [...new Set(shown.filter(isRemoval).flatMap(({ userIds }) => userIds))];
  const others = shown.filter((entry) => !isRemoval(entry));
  if (!removed.length) return others;
  return [...others, { postType: POST_TYPES.REMOVE_FROM_CHANNEL, userIds: removed, actorId: reader.id }];
}

type Words = { you: string; someone: string };

/** Makes the function that names people: the reader first and as "You", the others as mentions. */
export function makeGetLabels(
  { allUserIds, allUsernames }: Pick<UserActivity, 'allUserIds' | 'allUsernames'>,
  profiles: readonly UserRecord[],
  reader: Reader,
  { you, someone }: Words,
): (users: readonly string[]) => string[] {
  const names = new Map(
    profiles.flatMap(({ id, username }) => [[id, username] as const, [username, username] as const]),
  );
  if (allUserIds.includes(reader.id)) names.set(reader.id, you);
  else if (allUsernames.includes(reader.username)) names.set(reader.username, you);
  return (users) => {
    const others = users.filter((user) => !isReader(reader, user));
    const labels = others.map((user) => (names.has(user) ? `@${names.get(user)}` : someone));
    const self = [reader.id, reader.username].find((user) => users.includes(user));
    return self === undefined ? labels : [names.get(self) ?? you, ...labels];
  };
}

export type Sentence = { key: Activity; form: 'one' | 'one_you' | 'two' | 'many'; labels: string[]; actor: string };

/** Which text tells of these people; nothing when there is nobody to tell of. */
export function makeSentence(
  { postType, userIds, actorId }: UserActivityEntry,
  getLabels: (users: readonly string[]) => string[],
  reader: Reader,
  byYou: string,
): Sentence | null {
  const key = ACTIVITY_KEYS.get(postType);
  const labels = getLabels(userIds);
  if (!key || !labels.length) return null;
  const actorLabel = actorId ? (getLabels([actorId])[0] ?? '') : '';
  const actor = isReader(reader, actorId) ? byYou : actorLabel;
  const one = isReader(reader, userIds[0]) ? 'one_you' : 'one';
  return { key, labels, actor, form: labels.length > 2 ? 'many' : labels.length === 2 ? 'two' : one };
}
