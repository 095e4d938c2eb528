import { IntegrationTypes } from '@/client/action-types/integrations';
import { bindClientFunc } from '@/client/actions/helpers';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { CommandAnswer } from '@/client/records';
import { getCurrentTeamId } from '@/entities/teams/selectors';

/** Runs a message that begins with a slash. Only the command's name is lower-cased. */
export const executeCommand =
  (message: string, channelId: string, rootId = ''): Thunk<CommandAnswer> =>
  async (dispatch, getState) => {
    const args = { channel_id: channelId, team_id: getCurrentTeamId(getState()), root_id: rootId, parent_id: rootId };
    const result = await dispatch(
      bindClientFunc({
        clientFunc: Client4.executeCommand,
        onRequest: IntegrationTypes.EXECUTE_COMMAND_REQUEST,
        onSuccess: IntegrationTypes.EXECUTE_COMMAND_SUCCESS,
        onFailure: IntegrationTypes.EXECUTE_COMMAND_FAILURE,
        params: [message.replace(/^\S+/, (trigger) => trigger.toLowerCase()), args],
      }),
    );
    const triggerId = result.data?.trigger_id;
    if (triggerId) dispatch({ type: IntegrationTypes.RECEIVED_DIALOG_TRIGGER_ID, data: triggerId });
    return result;
  };
