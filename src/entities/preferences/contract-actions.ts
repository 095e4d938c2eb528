import type { Thunk } from '@/client/actions/types';
import { Preferences } from '@/client/constants/preferences';
import { getCurrentUserId } from '@/entities/base';
import { getChannelAndMyMember, getMyChannelMember } from '@/entities/channels/loading';
import { deletePreferences, savePreferences } from '@/entities/preferences/actions';
import { buildPreference } from '@/entities/preferences/helpers';
import { getBool, getMyPreferences as selectMyPreferences } from '@/entities/preferences/selectors';
import { getProfilesByIds, getProfilesInChannel } from '@/entities/users/profiles';

// Operations that the app offers to callers outside its own screens.

export const makeDirectChannelVisibleIfNecessary =
  (otherUserId: string): Thunk<true> =>
  async (dispatch, getState) => {
    const state = getState();
    const category = Preferences.CATEGORY_DIRECT_CHANNEL_SHOW;
    if (!getBool(state, category, otherUserId)) {
      const userId = getCurrentUserId(state);
      void dispatch(getProfilesByIds([otherUserId]));
      void dispatch(savePreferences(userId, [buildPreference(category, userId, otherUserId)]));
    }
    return { data: true };
  };

export const makeGroupMessageVisibleIfNecessary =
  (channelId: string): Thunk<true> =>
  async (dispatch, getState) => {
    const state = getState();
    const category = Preferences.CATEGORY_GROUP_CHANNEL_SHOW;
    if (!getBool(state, category, channelId)) {
      const userId = getCurrentUserId(state);
      const isLoaded = Boolean(state.entities.channels.channels[channelId]);
      void (isLoaded ? dispatch(getMyChannelMember(channelId)) : dispatch(getChannelAndMyMember(channelId)));
      void dispatch(getProfilesInChannel(channelId, 0));
      void dispatch(savePreferences(userId, [buildPreference(category, userId, channelId)]));
    }
    return { data: true };
  };

export const deleteTeamSpecificThemes = (): Thunk<true> => async (dispatch, getState) => {
  const state = getState();
  const themes = Object.values(selectMyPreferences(state)).filter(
    ({ category, name }) => category === Preferences.CATEGORY_THEME && name,
  );
  return themes.length ? dispatch(deletePreferences(getCurrentUserId(state), themes)) : { data: true };
};
