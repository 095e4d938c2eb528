import { IntegrationTypes } from '@/client/action-types/integrations';
import type { Thunk } from '@/client/actions/types';
import type { CommandAnswer } from '@/client/records';
import { getCurrentTeamId } from '@/entities/base';
import * as integrationActions from '@/entities/integrations/actions';
import type { Place } from '@/shell/navigation/place';

/** Runs a message that begins with a slash. Only the command's name is lower-cased. */
export const executeCommand =
  (message: string, channelId: string, rootId: string, place: Place): Thunk<CommandAnswer> =>
  async (dispatch, getState) => {
    const args = { channel_id: channelId, team_id: getCurrentTeamId(getState()), root_id: rootId, parent_id: rootId };
    const command = message.replace(/^\S+/, (trigger) => trigger.toLowerCase());
    const result = await dispatch(integrationActions.executeCommand(command, args));
    const triggerId = result.data?.trigger_id;
    // Nobody gets a form over what they are writing elsewhere by then.
    if (triggerId && !place.isLeft()) dispatch({ type: IntegrationTypes.RECEIVED_DIALOG_TRIGGER_ID, data: triggerId });
    return result;
  };
