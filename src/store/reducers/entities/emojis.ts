import { EmojiTypes } from '@/client/action-types/emoji';
import { UserTypes } from '@/client/action-types/users';
import type { CustomEmojiRecord, Dict } from '@/client/records';
import { combine, each, keyReducer } from '@/store/reducers/create';
import { fromPosts } from '@/store/reducers/entities/post-metadata';
import { omit, put, putAll } from '@/store/reducers/maps';
import type { EmojisState } from '@/store/state';

type Emojis = Dict<CustomEmojiRecord>;

const nowKnown = (names: Set<string>, emojis: CustomEmojiRecord[]) => {
  const known = new Set(emojis.map((emoji) => emoji.name).filter((name) => names.has(name)));
  return known.size ? new Set([...names].filter((name) => !known.has(name))) : names;
};

export const emojis = combine<EmojisState>({
  customEmoji: keyReducer<Emojis>(
    {},
    {
      [EmojiTypes.RECEIVED_CUSTOM_EMOJI]: (state, { data }) => put(state, data.id, data),
      [EmojiTypes.RECEIVED_CUSTOM_EMOJIS]: (state, { data = [] }) => putAll(state, data, (emoji) => emoji.id),
      [EmojiTypes.DELETED_CUSTOM_EMOJI]: (state, { data }) => omit(state, data.id),
      ...fromPosts((metadata) => metadata.emojis),
      ...each<Emojis>([EmojiTypes.CLEAR_CUSTOM_EMOJIS, UserTypes.LOGOUT_SUCCESS], 'initial'),
    },
  ),
  nonExistentEmoji: keyReducer<Set<string>>(new Set(), {
    [EmojiTypes.CUSTOM_EMOJI_DOES_NOT_EXIST]: (state, { data }) =>
      state.has(data) ? state : new Set([...state, data]),
    [EmojiTypes.RECEIVED_CUSTOM_EMOJI]: (state, { data }) => nowKnown(state, [data]),
    [EmojiTypes.RECEIVED_CUSTOM_EMOJIS]: (state, { data = [] }) => nowKnown(state, data),
    ...each<Set<string>>([EmojiTypes.CLEAR_CUSTOM_EMOJIS, UserTypes.LOGOUT_SUCCESS], 'initial'),
  }),
});
