import { BotTypes } from '@/client/action-types/users';
import { bindClientFunc } from '@/client/actions/helpers';
import { Client4 } from '@/client/client4';
import type { BotRecord } from '@/client/records';

export const loadingOne = (clientFunc: () => Promise<BotRecord>) =>
  bindClientFunc({ clientFunc, onSuccess: BotTypes.RECEIVED_BOT_ACCOUNT });

export const loadBot = (botUserId: string) => loadingOne(() => Client4.getBot(botUserId));
