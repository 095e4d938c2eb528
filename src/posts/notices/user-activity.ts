import { POST_TYPES } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { toText } from '@/common/to-text';
import { EMPTY_POST } from '@/entities/posts/received';
import { makeGetPostsForIds } from '@/entities/posts/selectors';
import { getPostIdsForCombinedUserActivityPost } from '@/posts/list/row-ids';
import type { StoreState } from '@/store/state';

export type UserActivityEntry = {
  postType: string;
  /** Who came or went; people of whom only the name is known stand first, with their names. */
  userIds: string[];
  /** Who added or removed them. */
  actorId?: string;
};

export type UserActivity = {
  allUserIds: string[];
  allUsernames: string[];
  messageData: UserActivityEntry[];
};

/** Stands for several posts in the list; it is in no store. */
export type CombinedUserActivityPost = PostRecord & {
  props: { messages: string[]; user_activity: UserActivity | null };
  system_post_ids: string[];
  user_activity_posts: PostRecord[];
};

/** The order of the sentences in one row. */
const postTypePriority: Readonly<Record<string, number>> = Object.fromEntries(
  [
    POST_TYPES.JOIN_TEAM,
    POST_TYPES.ADD_TO_TEAM,
    POST_TYPES.LEAVE_TEAM,
    POST_TYPES.REMOVE_FROM_TEAM,
    POST_TYPES.JOIN_CHANNEL,
    POST_TYPES.ADD_TO_CHANNEL,
    POST_TYPES.LEAVE_CHANNEL,
    POST_TYPES.REMOVE_FROM_CHANNEL,
    POST_TYPES.PURPOSE_CHANGE,
    POST_TYPES.HEADER_CHANGE,
    POST_TYPES.JOIN_LEAVE,
    POST_TYPES.DISPLAYNAME_CHANGE,
    POST_TYPES.CONVERT_CHANNEL,
    POST_TYPES.CHANNEL_DELETED,
    POST_TYPES.ADD_REMOVE,
    POST_TYPES.EPHEMERAL,
  ].map((type, rank) => [type, rank]),
);

type Typed = Pick<UserActivityEntry, 'postType'>;

const comparePostTypes = (a: Typed, b: Typed): number =>
  (postTypePriority[a.postType] ?? Infinity) - (postTypePriority[b.postType] ?? Infinity);

const GROUPED_BY_ACTOR: ReadonlySet<string> = new Set([
  POST_TYPES.ADD_TO_TEAM,
  POST_TYPES.ADD_TO_CHANNEL,
  POST_TYPES.REMOVE_FROM_CHANNEL,
]);

/** The people of one sentence, each once. */
type Group = { postType: string; actorId?: string; ids: Set<string>; usernames: Set<string> };

/** Who came and went in these posts, by what happened and who did it; null for no posts. */
export function combineUserActivitySystemPost(posts: readonly PostRecord[] = []): UserActivity | null {
  if (!posts.length) return null;
  const types = new Map<string, Map<string, Group>>();
  for (const { type, user_id, props } of posts) {
    const hasActor = GROUPED_BY_ACTOR.has(type);
    const groups = getOrAdd(types, type, () => new Map<string, Group>());
    const group = getOrAdd(groups, hasActor ? user_id : '', () => ({
      postType: type,
      actorId: hasActor ? user_id : undefined,
      ids: new Set<string>(),
      usernames: new Set<string>(),
    }));
    if (!hasActor) {
      group.ids.add(user_id);
      continue;
    }
    const id = toText(props?.addedUserId) || toText(props?.removedUserId);
    const username = toText(props?.addedUsername) || toText(props?.removedUsername);
    if (id) group.ids.add(id);
    else if (username) group.usernames.add(username);
  }

  const groups = [...types.values()].flatMap((byActor) => [...byActor.values()]);
  return {
    allUserIds: unique(groups.flatMap(({ ids, actorId }) => [...ids, ...(actorId ? [actorId] : [])])),
    allUsernames: unique(groups.flatMap(({ usernames }) => [...usernames])),
    messageData: groups
      .map(({ postType, actorId, ids, usernames }) => ({
        postType,
        userIds: [...usernames, ...ids],
        ...(actorId !== undefined && { actorId }),
      }))
      .sort(comparePostTypes),
  };
}

const unique = (texts: string[]): string[] => [...new Set(texts)];

function getOrAdd<K, V>(map: Map<K, V>, key: K, make: () => V): V {
  const known = map.get(key);
  if (known !== undefined) return known;
  const made = make();
  map.set(key, made);
  return made;
}

/** The post that a combined row is drawn from, the same while its posts are. */
export const makeGenerateCombinedPost = () => {
  const getPostIds = createIdsSelector(
    [(_: StoreState, combinedId: string) => combinedId],
    getPostIdsForCombinedUserActivityPost,
  );
  const getPostsForIds = makeGetPostsForIds();
  return createIdsSelector(
    [
      (state: StoreState, combinedId: string) => getPostsForIds(state, getPostIds(state, combinedId)),
      (_: StoreState, combinedId: string) => combinedId,
    ],
    (found, id): CombinedUserActivityPost => {
      const posts = found.filter((post) => post !== undefined);
      const messages = posts.map(({ message }) => message);
      return {
        ...EMPTY_POST,
        id,
        channel_id: posts[0]?.channel_id ?? '',
        create_at: posts.at(-1)?.create_at ?? 0,
        message: messages.join('\n'),
        props: { messages, user_activity: combineUserActivitySystemPost(posts) },
        type: POST_TYPES.COMBINED_USER_ACTIVITY,
        system_post_ids: posts.map((post) => post.id),
        user_activity_posts: posts,
      };
    },
  );
};
