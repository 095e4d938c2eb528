import { BotTypes } from '@/client/action-types/users';
import { bindClientFunc } from '@/client/actions/helpers';
import { Client4 } from '@/client/client4';
import type { BotRecord } from '@/client/records';
import { loadingOne } from '@/entities/bots/actions';

// Operations that the app offers to callers outside its own screens.

const PAGE = 20;
export const createBot = (bot: Partial<BotRecord>) => loadingOne(() => Client4.createBot(bot));

export const patchBot = (botUserId: string, botPatch: Partial<BotRecord>) =>
  loadingOne(() => Client4.patchBot(botUserId, botPatch));

export const disableBot = (botUserId: string) => loadingOne(() => Client4.disableBot(botUserId));
export const enableBot = (botUserId: string) => loadingOne(() => Client4.enableBot(botUserId));

export const assignBot = (botUserId: string, newOwnerId: string) =>
  loadingOne(() => Client4.assignBot(botUserId, newOwnerId));

export const loadBots = (page = 0, perPage = PAGE) =>
  bindClientFunc({
    clientFunc: () => Client4.getBotsIncludeDeleted(page, perPage),
    onSuccess: BotTypes.RECEIVED_BOT_ACCOUNTS,
  });
