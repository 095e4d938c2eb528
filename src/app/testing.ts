import { withStoreProvider } from '@/app/registry';
import { openApp } from '@/auth/sign-in/completion';
import { Client4 } from '@/client/client4';
import { type AppStore, getStore } from '@/common/store-holder';
import * as channelActions from '@/entities/channels/actions';
import * as channelSelectors from '@/entities/channels/selectors';
import * as sidebarSelectors from '@/entities/channels/sidebar';
import * as emojiActions from '@/entities/emoji/actions';
import * as emojiSelectors from '@/entities/emoji/selectors';
import * as employmentActions from '@/entities/employment/actions';
import * as generalActions from '@/entities/general/actions';
import * as generalSelectors from '@/entities/general/selectors';
import * as postActions from '@/entities/posts/actions';
import * as postLoading from '@/entities/posts/loading';
import * as postSelectors from '@/entities/posts/selectors';
import * as preferenceActions from '@/entities/preferences/actions';
import * as preferenceSelectors from '@/entities/preferences/selectors';
import * as roleActions from '@/entities/roles/actions';
import * as roleSelectors from '@/entities/roles/selectors';
import * as searchActions from '@/entities/search/actions';
import * as teamActions from '@/entities/teams/actions';
import * as teamSelectors from '@/entities/teams/selectors';
import * as userActions from '@/entities/users/actions';
import * as userSelectors from '@/entities/users/selectors';
import { registerComponent } from '@/platform/navigation';
import * as channelViews from '@/shell/chat/channel';
import { GlobalEventHandler } from '@/shell/global-events';
import * as navigation from '@/shell/navigation/navigation';
import * as root from '@/shell/root-actions';
import * as session from '@/shell/session/session';
import * as teamSelection from '@/shell/session/team-selection';
import { Showroom } from '@/ui/showroom/Showroom';

const actions = {
  channels: channelActions,
  emoji: emojiActions,
  employment: employmentActions,
  general: generalActions,
  posts: { ...postActions, ...postLoading },
  preferences: preferenceActions,
  roles: roleActions,
  search: searchActions,
  teams: teamActions,
  users: userActions,
  // The shell's own, some of which bear the names of those above.
  channelViews,
  root,
  session,
  teamSelection,
};

const selectors = {
  channels: channelSelectors,
  emoji: emojiSelectors,
  general: generalSelectors,
  posts: postSelectors,
  preferences: preferenceSelectors,
  roles: roleSelectors,
  sidebar: sidebarSelectors,
  teams: teamSelectors,
  users: userSelectors,
};

/** Signs in as the sign-in screen does, and resolves when the four tabs are open. */
async function signIn(username: string, password: string): Promise<void> {
  await GlobalEventHandler.signedOut();
  const { dispatch, getState } = getStore();
  Client4.setUrl(getState().views.selectServer.serverUrl);
  const { error } = await dispatch(userActions.login(username, password));
  if (error) throw error;
  await dispatch(openApp());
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
