import { BotTypes, UserTypes } from '@/client/action-types/users';
import { combine, keyReducer } from '@/store/reducers/create';
import { put, putAll } from '@/store/reducers/maps';
import type { BotsState } from '@/store/state';

export const bots = combine<BotsState>({
  accounts: keyReducer<BotsState['accounts']>(
    {},
    {
      [BotTypes.RECEIVED_BOT_ACCOUNTS]: (state, { data }) => putAll(state, data, (bot) => bot.user_id),
      [BotTypes.RECEIVED_BOT_ACCOUNT]: (state, { data }) => put(state, data.user_id, data),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
});
