import { AdminTypes } from '@/client/action-types/admin';
import { UserTypes } from '@/client/action-types/users';
import type { Dict } from '@/client/records';
import { each, keyReducer, type With } from '@/store/reducers/create';
import { omit, putAll } from '@/store/reducers/maps';
import { merge, omitInner, patch, putInner } from '@/store/reducers/records';
import type { UserAccessToken } from '@/store/state';

type Tokens = Dict<UserAccessToken>;
type TokensByUser = Dict<Tokens>;

type TokenList = With<{ data: UserAccessToken[] }>;
type TokenId = With<{ data: string }>;

const switches = [UserTypes.ENABLED_USER_ACCESS_TOKEN, UserTypes.DISABLED_USER_ACCESS_TOKEN];
const isActive = (type: string) => ({ is_active: type === UserTypes.ENABLED_USER_ACCESS_TOKEN });

const storeAll = (tokens: Tokens, list: UserAccessToken[]) => putAll(tokens, list, (token) => token.id);

/** An action on a token does not say whose it is. */
const ownerOf = (tokens: TokensByUser, tokenId: string) =>
  Object.keys(tokens).find((userId) => tokenId in (tokens[userId] ?? {}));

/** The personal access tokens of all users. */
export const userAccessTokens = keyReducer<Tokens>(
  {},
  {
    [AdminTypes.RECEIVED_USER_ACCESS_TOKEN]: (state, { data }) => storeAll(state, [data]),
    ...each<Tokens>(
      [AdminTypes.RECEIVED_USER_ACCESS_TOKENS, AdminTypes.RECEIVED_USER_ACCESS_TOKENS_FOR_USER],
      (state, { data }: TokenList) => storeAll(state, data),
    ),
    [UserTypes.REVOKED_USER_ACCESS_TOKEN]: (state, { data }) => omit(state, data),
    ...each<Tokens>(switches, (state, { type, data }: TokenId) => merge(state, data, isActive(type))),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);

export const userAccessTokensByUser = keyReducer<TokensByUser>(
  {},
  {
    [AdminTypes.RECEIVED_USER_ACCESS_TOKEN]: (state, { data }) => putInner(state, data.user_id, data.id, data),
    [AdminTypes.RECEIVED_USER_ACCESS_TOKENS_FOR_USER]: (state, { userId, data }) => ({
      ...state,
      [userId]: storeAll(state[userId] ?? {}, data),
    }),
    // The list holds all tokens of each user that it names.
    [AdminTypes.RECEIVED_USER_ACCESS_TOKENS]: (state, { data }) =>
      data.reduce(
        (next, token) => putInner(next, token.user_id, token.id, token),
        omit(state, ...data.map((token) => token.user_id)),
      ),
    [UserTypes.REVOKED_USER_ACCESS_TOKEN]: (state, { data }) => {
      const owner = ownerOf(state, data);
      return owner === undefined ? state : omitInner(state, owner, data);
    },
    ...each<TokensByUser>(switches, (state, { type, data }: TokenId) => {
      const owner = ownerOf(state, data);
      return owner === undefined ? state : patch(state, owner, (tokens) => patch(tokens, data, () => isActive(type)));
    }),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);
