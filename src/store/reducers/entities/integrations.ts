import { ChannelTypes } from '@/client/action-types/channels';
import { IntegrationTypes } from '@/client/action-types/integrations';
import { UserTypes } from '@/client/action-types/users';
import type { CommandRecord, Dict, InteractiveDialog } from '@/client/records';
import { combine, each, keyReducer, type With } from '@/store/reducers/create';
import { completeDialog } from '@/store/reducers/entities/dialogs';
import { omit, put, putAll } from '@/store/reducers/maps';
import { merge } from '@/store/reducers/records';
import type { HookRecord, IntegrationsState } from '@/store/state';

type Commands = Dict<CommandRecord>;
type CommandList = With<{ data: CommandRecord[] }>;
type ById = With<{ data: { id: string } }>;

const remove = <T>(map: Dict<T>, { data }: ById) => omit(map, data.id);

type Hooks = Dict<HookRecord>;

function hooks(types: { one: string; list: string; deleted: string }) {
  return keyReducer<Hooks>(
    {},
    {
      [types.one]: (state: Hooks, { data }: With<{ data: HookRecord }>) => put(state, data.id, data),
      [types.list]: (state: Hooks, { data }: With<{ data: HookRecord[] }>) => putAll(state, data, (hook) => hook.id),
      [types.deleted]: remove,
      [ChannelTypes.RECEIVED_CHANNEL_DELETED]: (state, { data }) => {
        const gone = Object.values(state).filter((hook) => hook.channel_id === data.id);
        return omit(state, ...gone.map((hook) => hook.id));
      },
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  );
}

/** Only custom commands have an id. */
const storeCustom = (state: Commands, list: CommandRecord[]) =>
  list.reduce((next, command) => (command.id ? put(next, command.id, command) : next), state);
const storeOwn = (state: Commands, list: CommandRecord[]) =>
  list.reduce((next, command) => (command.id ? next : put(next, command.trigger, command)), state);

export const integrations = combine<IntegrationsState>({
  incomingHooks: hooks({
    one: IntegrationTypes.RECEIVED_INCOMING_HOOK,
    list: IntegrationTypes.RECEIVED_INCOMING_HOOKS,
    deleted: IntegrationTypes.DELETED_INCOMING_HOOK,
  }),
  outgoingHooks: hooks({
    one: IntegrationTypes.RECEIVED_OUTGOING_HOOK,
    list: IntegrationTypes.RECEIVED_OUTGOING_HOOKS,
    deleted: IntegrationTypes.DELETED_OUTGOING_HOOK,
  }),
  commands: keyReducer<Commands>(
    {},
    {
      ...each<Commands>(
        [IntegrationTypes.RECEIVED_COMMANDS, IntegrationTypes.RECEIVED_CUSTOM_TEAM_COMMANDS],
        (state, { data }: CommandList) => storeCustom(state, data),
      ),
      [IntegrationTypes.RECEIVED_COMMAND]: (state, { data }) => storeCustom(state, [data]),
      [IntegrationTypes.RECEIVED_COMMAND_TOKEN]: (state, { data }) => merge(state, data.id, { token: data.token }),
      [IntegrationTypes.DELETED_COMMAND]: remove,
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  oauthApps: keyReducer<IntegrationsState['oauthApps']>(
    {},
    {
      [IntegrationTypes.RECEIVED_OAUTH_APPS]: (state, { data }) =>
        data.reduce((apps, app) => put(apps, app.id, app), state),
      // The apps that need no consent come as one list; it has no id and stands under the missing one.
      [IntegrationTypes.RECEIVED_OAUTH_APP]: (state, { data }) =>
        put(state, 'id' in data ? data.id : 'undefined', data),
      [IntegrationTypes.DELETED_OAUTH_APP]: remove,
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  systemCommands: keyReducer<Commands>(
    {},
    {
      [IntegrationTypes.RECEIVED_COMMANDS]: (_, { data }) => storeOwn({}, data),
      [IntegrationTypes.RECEIVED_COMMAND]: (state, { data }) => storeOwn(state, [data]),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  dialogTriggerId: keyReducer<string>('', {
    [IntegrationTypes.RECEIVED_DIALOG_TRIGGER_ID]: (_, { data }) => data,
  }),
  dialog: keyReducer<InteractiveDialog | null>(null, {
    [IntegrationTypes.RECEIVED_DIALOG]: (_, { data }) => completeDialog(data),
  }),
});
