import { withStoreProvider } from '@/app/registry';
import { openApp } from '@/auth/sign-in/completion';
import { Client4 } from '@/client/client4';
import { type AppStore, getStore, StoreHolder } from '@/common/store-holder';
import * as base from '@/entities/base';
import * as channelActions from '@/entities/channels/actions';
import * as channelOperations from '@/entities/channels/contract-actions';
import * as channelFacts from '@/entities/channels/contract-selectors';
import * as sidebarFacts from '@/entities/channels/contract-sidebar';
import * as channelSelectors from '@/entities/channels/selectors';
import * as sidebarSelectors from '@/entities/channels/sidebar';
import * as emojiActions from '@/entities/emoji/actions';
import * as emojiOperations from '@/entities/emoji/contract-actions';
import * as emojiFacts from '@/entities/emoji/contract-selectors';
import * as emojiSelectors from '@/entities/emoji/selectors';
import * as employmentActions from '@/entities/employment/actions';
import * as generalActions from '@/entities/general/actions';
import * as generalOperations from '@/entities/general/contract-actions';
import * as generalSelectors from '@/entities/general/selectors';
import * as postActions from '@/entities/posts/actions';
import * as postOperations from '@/entities/posts/contract-actions';
import * as postFacts from '@/entities/posts/contract-selectors';
import * as postLoading from '@/entities/posts/loading';
import * as postSelectors from '@/entities/posts/selectors';
import * as preferenceActions from '@/entities/preferences/actions';
import * as preferenceOperations from '@/entities/preferences/contract-actions';
import * as preferenceFacts from '@/entities/preferences/contract-selectors';
import * as preferenceSelectors from '@/entities/preferences/selectors';
import * as roleActions from '@/entities/roles/actions';
import * as roleOperations from '@/entities/roles/contract-actions';
import * as roleFacts from '@/entities/roles/contract-selectors';
import * as roleSelectors from '@/entities/roles/selectors';
import * as searchActions from '@/entities/search/actions';
import * as searchOperations from '@/entities/search/contract-actions';
import * as teamActions from '@/entities/teams/actions';
import * as teamOperations from '@/entities/teams/contract-actions';
import * as teamFacts from '@/entities/teams/contract-selectors';
import * as teamSelectors from '@/entities/teams/selectors';
import * as userActions from '@/entities/users/actions';
import * as userOperations from '@/entities/users/contract-actions';
import * as userFacts from '@/entities/users/contract-selectors';
import * as userSelectors from '@/entities/users/selectors';
import { registerComponent } from '@/platform/navigation';
import * as channelViews from '@/shell/chat/channel';
import { GlobalEventHandler } from '@/shell/global-events';
import * as navigation from '@/shell/navigation/navigation';
import * as root from '@/shell/root-actions';
import * as sessionOperations from '@/shell/session/contract-session';
import * as session from '@/shell/session/session';
import * as teamSelection from '@/shell/session/team-selection';
import { Showroom } from '@/testing/showroom/Showroom';

const actions = {
  channels: { ...channelActions, ...channelOperations },
  emoji: { ...emojiActions, ...emojiOperations },
  employment: employmentActions,
  general: { ...generalActions, ...generalOperations },
  posts: { ...postActions, ...postLoading, ...postOperations },
  preferences: { ...preferenceActions, ...preferenceOperations },
  roles: { ...roleActions, ...roleOperations },
  search: { ...searchActions, ...searchOperations },
  teams: { ...teamActions, ...teamOperations },
  users: { ...userActions, ...userOperations },
  // The shell's own, some of which bear the names of those above.
  channelViews,
  root,
  session: { ...session, ...sessionOperations },
  teamSelection,
};

const selectors = {
  channels: { ...channelSelectors, ...channelFacts },
  emoji: { ...emojiSelectors, ...emojiFacts },
  general: generalSelectors,
  posts: { ...postSelectors, ...postFacts },
  preferences: { ...preferenceSelectors, ...preferenceFacts },
  roles: { ...roleSelectors, ...roleFacts },
  sidebar: { ...sidebarSelectors, ...sidebarFacts },
  teams: { ...teamSelectors, ...teamFacts },
  users: { ...base, ...userSelectors, ...userFacts },
};

/** Signs in as the sign-in screen does, and resolves when the four tabs are open, also for another start. */
async function signIn(username: string, password: string): Promise<void> {
  await GlobalEventHandler.signedOut();
  const { dispatch, getState } = getStore();
  Client4.setUrl(getState().views.selectServer.serverUrl);
  const { error } = await dispatch(userActions.login(username, password));
  if (error) throw error;
  await dispatch(openApp());
  await StoreHolder.persistor?.flush();
}

const hooks = { store: getStore(), Client4, actions, selectors, navigation, signIn };

export type AppTesting = typeof hooks & { store: AppStore };

declare global {
  var appTesting: AppTesting | undefined;
}

/** Offers the app's insides to the browser tests. Only a page that was served for tests loads this file. */
export function offerTesting(): void {
  registerComponent('Showroom', withStoreProvider(Showroom));
  globalThis.appTesting = hooks;
}
