import { Client4 } from '@/client/client4';
import type { AppStore } from '@/common/store-holder';
import { getStore } from '@/common/store-holder';
import * as channelSelectors from '@/entities/channels/selectors';
import * as generalSelectors from '@/entities/general/selectors';
import * as postActions from '@/entities/posts/actions';
import * as postSelectors from '@/entities/posts/selectors';
import * as preferenceActions from '@/entities/preferences/actions';
import * as preferenceSelectors from '@/entities/preferences/selectors';
import * as teamSelectors from '@/entities/teams/selectors';
import * as userSelectors from '@/entities/users/selectors';

const actions = { posts: postActions, preferences: preferenceActions };

const selectors = {
  channels: channelSelectors,
  general: generalSelectors,
  posts: postSelectors,
  preferences: preferenceSelectors,
  teams: teamSelectors,
  users: userSelectors,
};

export type AppTesting = {
  store: AppStore;
  Client4: typeof Client4;
  actions: typeof actions;
  selectors: typeof selectors;
};

declare global {
  var appTesting: AppTesting | undefined;
}

/** Offers the app's insides to the browser tests. Only a page that was served for tests loads this file. */
export function offerTesting(): void {
  globalThis.appTesting = { store: getStore(), Client4, actions, selectors };
}
