import { IntegrationTypes } from '@/client/action-types/integrations';
import { requestData } from '@/client/actions/helpers';
import type { StoreAction, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { getCurrentUserId } from '@/entities/base';
import { bind, type Stem } from '@/entities/integrations/actions';
import { done, request } from '@/entities/request';

// Operations that the app offers to callers outside its own screens.

const {
  RECEIVED_INCOMING_HOOK,
  RECEIVED_INCOMING_HOOKS,
  RECEIVED_OUTGOING_HOOK,
  RECEIVED_OUTGOING_HOOKS,
  RECEIVED_COMMAND,
  RECEIVED_COMMANDS,
  RECEIVED_CUSTOM_TEAM_COMMANDS,
  RECEIVED_OAUTH_APP,
  RECEIVED_OAUTH_APPS,
} = IntegrationTypes;

export const createIncomingHook = bind('CREATE_INCOMING_HOOK', Client4.createIncomingWebhook, RECEIVED_INCOMING_HOOK);
export const getIncomingHook = bind('GET_INCOMING_HOOKS', Client4.getIncomingWebhook, RECEIVED_INCOMING_HOOK);
export const getIncomingHooks = bind('GET_INCOMING_HOOKS', Client4.getIncomingWebhooks, RECEIVED_INCOMING_HOOKS);
export const updateIncomingHook = bind('UPDATE_INCOMING_HOOK', Client4.updateIncomingWebhook, RECEIVED_INCOMING_HOOK);
export const createOutgoingHook = bind('CREATE_OUTGOING_HOOK', Client4.createOutgoingWebhook, RECEIVED_OUTGOING_HOOK);
export const getOutgoingHook = bind('GET_OUTGOING_HOOKS', Client4.getOutgoingWebhook, RECEIVED_OUTGOING_HOOK);
export const getOutgoingHooks = bind('GET_OUTGOING_HOOKS', Client4.getOutgoingWebhooks, RECEIVED_OUTGOING_HOOKS);
export const updateOutgoingHook = bind('UPDATE_OUTGOING_HOOK', Client4.updateOutgoingWebhook, RECEIVED_OUTGOING_HOOK);

export const regenOutgoingHookToken = bind(
  'UPDATE_OUTGOING_HOOK',
  Client4.regenOutgoingHookToken,
  RECEIVED_OUTGOING_HOOK,
);

export const getCommands = bind('GET_COMMANDS', Client4.getCommandsList, RECEIVED_COMMANDS);

export const getCustomTeamCommands = bind(
  'GET_CUSTOM_TEAM_COMMANDS',
  Client4.getCustomTeamCommands,
  RECEIVED_CUSTOM_TEAM_COMMANDS,
);

export const addCommand = bind('ADD_COMMAND', Client4.addCommand, RECEIVED_COMMAND);
export const editCommand = bind('EDIT_COMMAND', Client4.editCommand, RECEIVED_COMMAND);
export const addOAuthApp = bind('ADD_OAUTH_APP', Client4.createOAuthApp, RECEIVED_OAUTH_APP);
export const editOAuthApp = bind('UPDATE_OAUTH_APP', Client4.editOAuthApp, RECEIVED_OAUTH_APP);
export const getOAuthApps = bind('GET_OAUTH_APPS', Client4.getOAuthApps, RECEIVED_OAUTH_APPS);
export const getOAuthApp = bind('GET_OAUTH_APP', Client4.getOAuthApp, RECEIVED_OAUTH_APP);
export const regenOAuthAppSecret = bind('UPDATE_OAUTH_APP', Client4.regenOAuthAppSecret, RECEIVED_OAUTH_APP);
export const deauthorizeOAuthApp = bind('DEAUTHORIZE_OAUTH_APP', Client4.deauthorizeOAuthApp);

/** For answers that the store does not take as they are. */
const change = <Answer>(stem: Stem, call: () => Promise<Answer>, store: (answer: Answer) => StoreAction): Thunk<true> =>
  done(
    request({
      call,
      onRequest: `${stem}_REQUEST`,
      onFailure: `${stem}_FAILURE`,
      store: (answer) => [store(answer), requestData(`${stem}_SUCCESS`)],
    }),
  );

export const removeIncomingHook = (id: string) =>
  change(
    'DELETE_INCOMING_HOOK',
    () => Client4.removeIncomingWebhook(id),
    () => ({ type: IntegrationTypes.DELETED_INCOMING_HOOK, data: { id } }),
  );

export const removeOutgoingHook = (id: string) =>
  change(
    'DELETE_OUTGOING_HOOK',
    () => Client4.removeOutgoingWebhook(id),
    () => ({ type: IntegrationTypes.DELETED_OUTGOING_HOOK, data: { id } }),
  );

export const regenCommandToken = (id: string) =>
  change(
    'REGEN_COMMAND_TOKEN',
    () => Client4.regenCommandToken(id),
    ({ token }) => ({ type: IntegrationTypes.RECEIVED_COMMAND_TOKEN, data: { id, token } }),
  );

export const deleteCommand = (id: string) =>
  change(
    'DELETE_COMMAND',
    () => Client4.deleteCommand(id),
    () => ({ type: IntegrationTypes.DELETED_COMMAND, data: { id } }),
  );

export const deleteOAuthApp = (id: string) =>
  change(
    'DELETE_OAUTH_APP',
    () => Client4.deleteOAuthApp(id),
    () => ({ type: IntegrationTypes.DELETED_OAUTH_APP, data: { id } }),
  );

export const getAuthorizedOAuthApps = (): ReturnType<ReturnType<typeof bind>> => (dispatch, getState) =>
  dispatch(bind('GET_AUTHORIZED_OAUTH_APPS', Client4.getAuthorizedOAuthApps)(getCurrentUserId(getState())));
