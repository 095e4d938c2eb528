import type {
  CommandAnswer,
  CommandArgs,
  CommandRecord,
  DialogAnswer,
  DialogSubmission,
  OAuthAppRecord,
  StatusOk,
} from '@/client/records';
import type { RestCore } from '@/client/rest/rest-core';
import { segment } from '@/client/rest/routes';
import { buildQueryString } from '@/common/query';
import type { HookRecord } from '@/store/state';

const hookOperations = (rest: RestCore) => ({
  createIncomingWebhook: (hook: Partial<HookRecord>) => rest.post<HookRecord>(rest.getIncomingHooksRoute(), hook),
  getIncomingWebhook: (hookId: string) => rest.get<HookRecord>(rest.getIncomingHookRoute(hookId)),
  getIncomingWebhooks: (teamId = '', page = 0, perPage = 60) =>
    rest.get<HookRecord[]>(
      rest.getIncomingHooksRoute() +
        buildQueryString({ page, per_page: perPage, ...(teamId ? { team_id: teamId } : {}) }),
    ),
  updateIncomingWebhook: (hook: HookRecord) => rest.put<HookRecord>(rest.getIncomingHookRoute(hook.id), hook),
  removeIncomingWebhook: (hookId: string) => rest.delete<StatusOk>(rest.getIncomingHookRoute(hookId)),

  createOutgoingWebhook: (hook: Partial<HookRecord>) => rest.post<HookRecord>(rest.getOutgoingHooksRoute(), hook),
  getOutgoingWebhook: (hookId: string) => rest.get<HookRecord>(rest.getOutgoingHookRoute(hookId)),
  getOutgoingWebhooks: (channelId = '', teamId = '', page = 0, perPage = 60) => {
    const query = buildQueryString({
      page,
      per_page: perPage,
      ...(channelId ? { channel_id: channelId } : {}),
      ...(teamId ? { team_id: teamId } : {}),
    });
    return rest.get<HookRecord[]>(rest.getOutgoingHooksRoute() + query);
  },
  updateOutgoingWebhook: (hook: HookRecord) => rest.put<HookRecord>(rest.getOutgoingHookRoute(hook.id), hook),
  removeOutgoingWebhook: (hookId: string) => rest.delete<StatusOk>(rest.getOutgoingHookRoute(hookId)),
  regenOutgoingHookToken: (hookId: string) => rest.post<HookRecord>(`${rest.getOutgoingHookRoute(hookId)}/regen_token`),
});

const commandOperations = (rest: RestCore) => {
  const getCommandRoute = (commandId: string) => `${rest.getCommandsRoute()}/${segment(commandId)}`;

  return {
    getCommandsList: (teamId: string) =>
      rest.get<CommandRecord[]>(rest.getCommandsRoute() + buildQueryString({ team_id: teamId })),
    getCustomTeamCommands: (teamId: string) =>
      rest.get<CommandRecord[]>(rest.getCommandsRoute() + buildQueryString({ team_id: teamId, custom_only: true })),
    getAutocompleteCommandsList: (teamId: string, page = 0, perPage = 60) =>
      rest.get<CommandRecord[]>(
        `${rest.getTeamRoute(teamId)}/commands/autocomplete${buildQueryString({ page, per_page: perPage })}`,
      ),
    executeCommand: (command: string, commandArgs: CommandArgs = {}) =>
      rest.post<CommandAnswer>(`${rest.getCommandsRoute()}/execute`, { command, ...commandArgs }),
    addCommand: (command: Partial<CommandRecord>) => rest.post<CommandRecord>(rest.getCommandsRoute(), command),
    editCommand: (command: CommandRecord & { id: string }) =>
      rest.put<CommandRecord>(getCommandRoute(command.id), command),
    regenCommandToken: (commandId: string) => rest.put<{ token: string }>(`${getCommandRoute(commandId)}/regen_token`),
    deleteCommand: (commandId: string) => rest.delete<StatusOk>(getCommandRoute(commandId)),
    submitInteractiveDialog: (submission: DialogSubmission) => {
      rest.trackEvent('api', 'api_interactive_messages_dialog_submitted');
      return rest.post<DialogAnswer>(`${rest.getBaseRoute()}/actions/dialogs/submit`, submission);
    },
  };
};

const oauthAppOperations = (rest: RestCore) => ({
  createOAuthApp: (app: Partial<OAuthAppRecord>) => rest.post<OAuthAppRecord>(rest.getOAuthAppsRoute(), app),
  editOAuthApp: (app: OAuthAppRecord) => rest.put<OAuthAppRecord>(rest.getOAuthAppRoute(app.id), app),
  getOAuthApps: (page = 0, perPage = 60) =>
    rest.get<OAuthAppRecord[]>(rest.getOAuthAppsRoute() + buildQueryString({ page, per_page: perPage })),
  getOAuthApp: (appId: string) => rest.get<OAuthAppRecord>(rest.getOAuthAppRoute(appId)),
  getOAuthAppInfo: (appId: string) => rest.get<OAuthAppRecord>(`${rest.getOAuthAppRoute(appId)}/info`),
  deleteOAuthApp: (appId: string) => rest.delete<StatusOk>(rest.getOAuthAppRoute(appId)),
  regenOAuthAppSecret: (appId: string) => rest.post<OAuthAppRecord>(`${rest.getOAuthAppRoute(appId)}/regen_secret`),
});

export const integrationOperations = (rest: RestCore) => ({
  ...hookOperations(rest),
  ...commandOperations(rest),
  ...oauthAppOperations(rest),
});
