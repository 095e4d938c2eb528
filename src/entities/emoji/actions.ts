import { EmojiTypes } from '@/client/action-types/emoji';
import { forceLogoutIfNecessary } from '@/client/actions/helpers';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { Emoji } from '@/client/constants/values';
import type { CustomEmojiRecord } from '@/client/records';
import { toError } from '@/common/errors';
import { getUsers } from '@/entities/base';
import { parseNeededCustomEmojisFromText, systemEmojis } from '@/entities/emoji/helpers';
import { getCustomEmojisByName as selectCustomEmojisByName } from '@/entities/emoji/selectors';
import { done, onlyLog, request } from '@/entities/request';
import { getProfilesByIds } from '@/entities/users/profiles';

export { setSystemEmojis } from '@/entities/emoji/helpers';

// --- By name, as posts and reactions need them ---

/** A name that the server does not know is remembered, so that it is asked for once only. */
export const getCustomEmojiByName = (name: string): Thunk<CustomEmojiRecord> =>
  request({
    call: () => Client4.getCustomEmojiByName(name),
    store: (emoji) => ({ type: EmojiTypes.RECEIVED_CUSTOM_EMOJI, data: emoji }),
    fail: (thrown, dispatch, getState) => {
      const error = toError(thrown);
      forceLogoutIfNecessary(error, dispatch, getState);
      if (error.status_code !== 404) return onlyLog(error, dispatch, getState);
      dispatch({ type: EmojiTypes.CUSTOM_EMOJI_DOES_NOT_EXIST, data: name });
      return { error };
    },
  });

export const getCustomEmojisByName =
  (names: readonly string[] | null | undefined): Thunk<true> =>
  async (dispatch) => {
    await Promise.all((names ?? []).map((name) => dispatch(getCustomEmojiByName(name))));
    return { data: true };
  };

export const getCustomEmojisInText =
  (text: string): Thunk<true> =>
  async (dispatch, getState) => {
    const state = getState();
    const { nonExistentEmoji } = state.entities.emojis;
    const names = parseNeededCustomEmojisFromText(
      text,
      systemEmojis,
      selectCustomEmojisByName(state),
      nonExistentEmoji,
    );
    return dispatch(getCustomEmojisByName([...names]));
  };

// --- Lists ---

export const loadProfilesForCustomEmojis =
  (emojis: readonly CustomEmojiRecord[]): Thunk<true> =>
  async (dispatch, getState) => {
    const users = getUsers(getState());
    const creators = new Set(emojis.flatMap(({ creator_id: id }) => (id && !users[id] ? [id] : [])));
    if (creators.size) await dispatch(getProfilesByIds([...creators]));
    return { data: true };
  };

const loadList = (call: () => Promise<CustomEmojiRecord[]>, loadUsers = false) =>
  request({
    call,
    store: (emojis) => ({ type: EmojiTypes.RECEIVED_CUSTOM_EMOJIS, data: emojis }),
    afterwards: (emojis, dispatch) => loadUsers && dispatch(loadProfilesForCustomEmojis(emojis)),
  });

export const getCustomEmojis = (
  page = 0,
  perPage: number = General.PAGE_SIZE_DEFAULT,
  sort: string = Emoji.SORT_BY_NAME,
  loadUsers = false,
) => loadList(() => Client4.getCustomEmojis(page, perPage, sort), loadUsers);
export const searchCustomEmojis = (term: string, options: { prefix_only?: boolean } = {}, loadUsers = false) =>
  loadList(() => Client4.searchCustomEmoji(term, options), loadUsers);
export const autocompleteCustomEmojis = (name: string) => loadList(() => Client4.autocompleteCustomEmoji(name));

/** Replaces the stored emoji by all that the server has. When a page fails, the stored ones stay. */
export const getAllCustomEmojis = (perPage: number = General.PAGE_SIZE_MAXIMUM): Thunk<true> =>
  done(
    request({
      call: async () => {
        const emojis: CustomEmojiRecord[] = [];
        for (let page = 0; ; page++) {
          const next = await Client4.getCustomEmojis(page, perPage, Emoji.SORT_BY_NAME);
          emojis.push(...next);
          if (next.length < perPage) return emojis;
        }
      },
      store: (emojis) => [
        { type: EmojiTypes.CLEAR_CUSTOM_EMOJIS, data: null },
        { type: EmojiTypes.RECEIVED_CUSTOM_EMOJIS, data: emojis },
      ],
    }),
  );
