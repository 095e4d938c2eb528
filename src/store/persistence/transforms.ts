import type { Dict } from '@/client/records';
import { getLastChannelForTeam, trimPosts } from '@/store/persistence/clean-up';
import type { EmojisState, EntitiesState, PartialState, StoreState, ViewsState } from '@/store/state';

type SetKeys<S> = {
  [K in keyof S]-?: S[K] extends ReadonlySet<unknown> | Dict<ReadonlySet<unknown>> ? K : never;
}[keyof S];
type StoredEntities = Omit<EntitiesState, 'typing' | 'emojis'> & { emojis: Omit<EmojisState, 'nonExistentEmoji'> };
type SetMembers = {
  [Slice in keyof StoredEntities as SetKeys<StoredEntities[Slice]> extends never ? never : Slice]: Record<
    SetKeys<StoredEntities[Slice]>,
    true
  >;
};
type WithoutSets<S> = {
  [Slice in keyof S]: Extract<S[Slice][keyof S[Slice]], ReadonlySet<unknown>> extends never ? S[Slice] : never;
};

/**
 * The members that are sets, or maps from an id to a set. The store on disk knows only lists, and takes nothing at all
 * while there is a set in it: so the type check asks for each of them.
 */
const setMembers: SetMembers = {
  users: {
    profilesInChannel: true,
    profilesNotInChannel: true,
    profilesInTeam: true,
    profilesNotInTeam: true,
    profilesWithoutTeam: true,
  },
  channels: { channelsInTeam: true },
  roles: { pending: true },
};
const setKeys = new Map(Object.entries(setMembers).map(([slice, members]) => [slice, Object.keys(members)]));

// Each value and its other form stand for one another in both directions: what did not change since the last write,
// or since the start, stays the same object for the writer.
const listsOf = new WeakMap<object, object>();
const setsOf = new WeakMap<object, object>();

function toLists(sets: object): object {
  const lists = listsOf.get(sets) ?? (sets instanceof Set ? [...sets] : mapObjects(sets, toLists));
  listsOf.set(sets, lists);
  setsOf.set(lists, sets);
  return lists;
}

function toSets(lists: object): object {
  const sets = setsOf.get(lists) ?? (Array.isArray(lists) ? new Set(lists) : mapObjects(lists, toSets));
  listsOf.set(sets, lists);
  setsOf.set(lists, sets);
  return sets;
}

function mapObjects(map: object, change: (value: object) => object): object {
  return Object.fromEntries(Object.entries(map).map(([key, value]) => [key, isObject(value) ? change(value) : value]));
}

function isObject(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}

/** A copy of a slice with lists in place of the sets in these members, or the other way round. */
export function transformSet(slice: object, keys: readonly string[], toArrays = true): object {
  const copy: Dict<unknown> = { ...slice };
  for (const key of keys) {
    const value = copy[key];
    if (isObject(value)) copy[key] = toArrays ? toLists(value) : toSets(value);
  }
  return copy;
}

function transformSets(entities: object, toArrays: boolean): object {
  return Object.fromEntries(
    Object.entries(entities).map(([name, slice]) => {
      const keys = setKeys.get(name);
      return [name, keys && isObject(slice) ? transformSet(slice, keys, toArrays) : slice];
    }),
  );
}

/** What a start does not take over: who types, what is on screen, and a function. */
function saveViews({ extension, root, ...views }: WithoutSets<ViewsState>): object {
  const { loading, lists, loadingPosts, ...channel } = views.channel;
  const { selectedMenuAction, ...post } = views.post;
  return { ...views, channel, post };
}

function saveEntities({ typing, ...entities }: EntitiesState, trimmed: object): object {
  const { nonExistentEmoji, ...emojis } = entities.emojis;
  return transformSets({ ...entities, emojis, ...trimmed }, true);
}

/**
 * Gives the form in which the state is stored, trimmed as a start would trim it. The answer is the same object
 * while nothing that is stored has changed.
 */
export function createSaver(): (state: StoreState) => object {
  let parts: unknown[] = [];
  let stored: object = {};
  let trimmedFrom: unknown[] = [];
  let trimmed: object = {};
  return (state) => {
    const { entities, errors, views, websocket, app } = state;
    const { typing, ...lasting } = entities;
    const nextParts = [...Object.values(lasting), errors, views, websocket, app];
    if (isSame(parts, nextParts)) return stored;
    const nextFrom = [
      entities.posts,
      entities.files,
      entities.search,
      entities.general,
      views.team,
      views.post.replyPostAction,
    ];
    if (!isSame(trimmedFrom, nextFrom)) {
      trimmed = trimPosts(entities, getLastChannelForTeam(state), views.post.replyPostAction);
      trimmedFrom = nextFrom;
    }
    parts = nextParts;
    stored = { app, entities: saveEntities(entities, trimmed), errors, views: saveViews(views), websocket };
    return stored;
  };
}

function isSame(a: unknown[], b: unknown[]): boolean {
  return a.length === b.length && a.every((item, index) => item === b[index]);
}

/** The stored state with its sets, or null when the value is not one. */
export function load(stored: object | null): PartialState | null {
  if (!stored || !isStoredState(stored)) return null;
  return stored.entities ? { ...stored, entities: transformSets(stored.entities, false) } : stored;
}

/** What `load` has given, in the form in which it was stored. */
export function unload(state: PartialState): PartialState {
  return state.entities ? { ...state, entities: transformSets(state.entities, true) } : state;
}

/** Only this app writes the store; the check keeps a foreign or broken value from reaching the reducers. */
function isStoredState(value: object): value is PartialState {
  const { errors, ...records } = { errors: [], ...value };
  return Array.isArray(errors) && Object.values(records).every(isObject);
}
