import { BotTypes, UserTypes } from '@/client/action-types/users';
import type { BotRecord } from '@/client/records';
import { combine, keyReducer, type With } from '@/store/reducers/create';
import { put, putAll } from '@/store/reducers/maps';
import type { BotsState } from '@/store/state';

export const bots = combine<BotsState>({
  accounts: keyReducer<BotsState['accounts']>(
    {},
    {
      [BotTypes.RECEIVED_BOT_ACCOUNTS]: (state, { data }: With<{ data: BotRecord[] }>) =>
        putAll(state, data, (bot) => bot.user_id),
      [BotTypes.RECEIVED_BOT_ACCOUNT]: (state, { data }: With<{ data: BotRecord }>) => put(state, data.user_id, data),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
});
