import { IntegrationTypes } from '@/client/action-types/integrations';
import { bindClientFunc, type TypeCarrying } from '@/client/actions/helpers';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { DialogAnswer, DialogSubmission } from '@/client/records';
import { getCurrentChannelId, getCurrentTeamId } from '@/entities/base';

export type Stem = keyof typeof IntegrationTypes extends infer Type
  ? Type extends `${infer Name}_REQUEST`
    ? Name
    : never
  : never;

/** The action of an operation: `stem` names the state of the request, `received` what the store takes of the answer. */
export const bind =
  <Args extends unknown[], Answer>(
    stem: Stem,
    operation: (...args: Args) => Promise<Answer>,
    received?: TypeCarrying<NoInfer<Answer>>,
  ) =>
  (...args: Args): Thunk<Answer> =>
    bindClientFunc({
      clientFunc: () => operation(...args),
      onRequest: `${stem}_REQUEST`,
      onSuccess: received ? [received, `${stem}_SUCCESS`] : `${stem}_SUCCESS`,
      onFailure: `${stem}_FAILURE`,
    });

export const getAutocompleteCommands = bind(
  'GET_AUTOCOMPLETE_COMMANDS',
  Client4.getAutocompleteCommandsList,
  IntegrationTypes.RECEIVED_COMMANDS,
);

/** Only asks the server; the composer has its own, which knows the place and the dialogs that may follow. */
export const executeCommand = bind('EXECUTE_COMMAND', Client4.executeCommand);

export const getImplicitOAuthApps = bind(
  'GET_OAUTH_APP',
  Client4.getImplicitOAuthApps,
  IntegrationTypes.RECEIVED_OAUTH_APP,
);

/** The dialog belongs to the channel that is open when it is sent. */
export const submitInteractiveDialog =
  (submission: DialogSubmission): Thunk<DialogAnswer> =>
  (dispatch, getState) => {
    const state = getState();
    const place = { channel_id: getCurrentChannelId(state), team_id: getCurrentTeamId(state) };
    return dispatch(bind('SUBMIT_INTERACTIVE_DIALOG', Client4.submitInteractiveDialog)({ ...submission, ...place }));
  };
