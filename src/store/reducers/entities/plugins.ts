import { AdminTypes } from '@/client/action-types/admin';
import { UserTypes } from '@/client/action-types/users';
import { Plugins } from '@/client/constants/values';
import type { Dict } from '@/client/records';
import { keyReducer } from '@/store/reducers/create';
import { omit } from '@/store/reducers/maps';
import { patch } from '@/store/reducers/records';
import type { PluginRecord, PluginStatus } from '@/store/state';

export type PluginStatusRow = {
  plugin_id: string;
  cluster_id: string;
  version: string;
  state: number;
  name: string;
  description: string;
};

/** One entry a plug-in, from the rows that each node of the server's cluster reports. */
function collectStatuses(rows: PluginStatusRow[]): Dict<PluginStatus> {
  const statuses: Dict<PluginStatus> = {};
  for (const { plugin_id: id, cluster_id, version, state: rowState, name, description } of rows) {
    const held = statuses[id];
    const state = Math.max(held?.state ?? 0, rowState);
    statuses[id] = {
      id,
      name: held?.name || name,
      description: held?.description || description,
      version: held?.version || version,
      is_prepackaged: Plugins.PREPACKAGED_PLUGINS.includes(id),
      active: state > 0,
      state,
      instances: [...(held?.instances ?? []), { cluster_id, version, state: rowState }],
    };
  }
  return statuses;
}

export const plugins = keyReducer<Dict<PluginRecord>>(
  {},
  {
    [AdminTypes.RECEIVED_PLUGINS]: (state, { data }) => ({
      ...state,
      ...Object.fromEntries(data.active.map((plugin) => [plugin.id, { ...plugin, active: true }])),
      ...Object.fromEntries(data.inactive.map((plugin) => [plugin.id, { ...plugin, active: false }])),
    }),
    [AdminTypes.REMOVED_PLUGIN]: (state, { data }) => omit(state, data),
    [AdminTypes.ENABLED_PLUGIN]: (state, { data }) => patch(state, data, () => ({ active: true })),
    [AdminTypes.DISABLED_PLUGIN]: (state, { data }) => patch(state, data, () => ({ active: false })),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);

export const pluginStatuses = keyReducer<Dict<PluginStatus>>(
  {},
  {
    [AdminTypes.RECEIVED_PLUGIN_STATUSES]: (_, { data = [] }) => collectStatuses(data),
    [AdminTypes.ENABLE_PLUGIN_REQUEST]: (state, { data }) =>
      patch(state, data, () => ({ state: Plugins.PLUGIN_STATE_STARTING })),
    [AdminTypes.DISABLE_PLUGIN_REQUEST]: (state, { data }) =>
      patch(state, data, () => ({ state: Plugins.PLUGIN_STATE_STOPPING })),
    [AdminTypes.REMOVED_PLUGIN]: (state, { data }) => omit(state, data),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);
