import { combine, keyReducer } from '@/store/reducers/create';
import type { IntegrationsState } from '@/store/state';

export const integrations = combine<IntegrationsState>({
  incomingHooks: keyReducer<IntegrationsState['incomingHooks']>({}, {}),
  outgoingHooks: keyReducer<IntegrationsState['outgoingHooks']>({}, {}),
  commands: keyReducer<IntegrationsState['commands']>({}, {}),
  oauthApps: keyReducer<IntegrationsState['oauthApps']>({}, {}),
  systemCommands: keyReducer<IntegrationsState['systemCommands']>({}, {}),
  dialogTriggerId: keyReducer<IntegrationsState['dialogTriggerId']>('', {}),
  dialog: keyReducer<IntegrationsState['dialog']>(null, {}),
});
