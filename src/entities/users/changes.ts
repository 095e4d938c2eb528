import { UserTypes } from '@/client/action-types/users';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { Preferences } from '@/client/constants/preferences';
import type { NotifyProps, UserRecord } from '@/client/records';
import { inTurn } from '@/common/in-turn';
import { getCurrentUser, getCurrentUserId, getUsers } from '@/entities/base';
import { deletePreferences, savePreferences } from '@/entities/preferences/actions';
import { buildPreference } from '@/entities/preferences/helpers';
import { done, onlyLog, request } from '@/entities/request';
import { loadRolesOf } from '@/entities/roles/actions';
import { getNotificationProps } from '@/entities/users/notification-props';
import { receivedMe, receivedProfile } from '@/entities/users/received';

type UserPatch = Partial<UserRecord>;

/** The words that mention a user know the name, and follow it: somebody else may take the old one. */
function mentionsByNewName({ notify_props, username }: UserRecord, typedName = username): NotifyProps | undefined {
  // The server writes names so.
  const name = typedName.trim().toLowerCase();
  if (name === username || !notify_props?.mention_keys) return undefined;
  const renamed = new Map([
    [username, name],
    [`@${username}`, `@${name}`],
  ]);
  const keys = notify_props.mention_keys.split(',').map((key) => renamed.get(key) ?? key);
  return { mention_keys: keys.join(',') };
}

/**
 * What of a patch differs from the stored record, so that old fields never overwrite newer ones on the server. The
 * server replaces the notification settings as a whole, so they go whole.
 */
function changesOf(stored: UserRecord | undefined, patch: UserPatch): UserPatch {
  if (!stored) return patch;
  const notifyProps = patch.notify_props ?? mentionsByNewName(stored, patch.username);
  const whole: UserPatch = notifyProps
    ? { ...patch, notify_props: { ...getNotificationProps(stored), ...notifyProps } }
    : patch;
  const held = new Map<string, unknown>(Object.entries(stored));
  return Object.fromEntries(
    Object.entries(whole).filter(([name, value]) => JSON.stringify(value) !== JSON.stringify(held.get(name))),
  );
}

const patchMe = (patch: UserPatch): Thunk<UserRecord> =>
  request({
    call: (getState) => Client4.patchMe(changesOf(getCurrentUser(getState()), patch)),
    onRequest: UserTypes.UPDATE_ME_REQUEST,
    store: (user) => [receivedMe(user), { type: UserTypes.UPDATE_ME_SUCCESS }],
    afterwards: (user, dispatch) => dispatch(loadRolesOf(user)),
    onFailure: UserTypes.UPDATE_ME_FAILURE,
    fail: onlyLog,
  });

/** One change waits for the other, so that it carries on from what that has left. */
export const updateMe =
  (patch: UserPatch): Thunk<UserRecord> =>
  (dispatch) =>
    inTurn(['profile'], () => dispatch(patchMe(patch)));

export const patchUser = (user: UserPatch & { id: string }): Thunk<UserRecord> =>
  request({
    call: (getState) => Client4.patchUser({ ...changesOf(getUsers(getState())[user.id], user), id: user.id }),
    store: receivedProfile,
    fail: onlyLog,
  });

/** Where the server only says that it did it, the stored record is changed here. */
export const changeUser = (
  userId: string,
  call: () => Promise<unknown>,
  changes: () => UserPatch & { last_password_update_at?: number },
  fail = onlyLog,
): Thunk<true> =>
  done(
    request({
      call,
      store: (_, getState) => {
        const user = getUsers(getState())[userId];
        return user ? receivedProfile({ ...user, ...changes() }) : [];
      },
      fail,
    }),
  );

export const updateUserPassword = (userId: string, currentPassword: string, newPassword: string) =>
  changeUser(
    userId,
    () => Client4.updateUserPassword(userId, currentPassword, newPassword),
    () => ({ last_password_update_at: Date.now() }),
  );
export const setDefaultProfileImage = (userId: string) =>
  changeUser(
    userId,
    () => Client4.setDefaultProfileImage(userId),
    () => ({ last_picture_update: 0 }),
  );

// --- Blocking ---

const blockPreference = (userId: string, blockedId: string) =>
  buildPreference(Preferences.CATEGORY_BLOCK_USER, userId, blockedId);

export const blockUser =
  (userId: string): Thunk<true> =>
  async (dispatch, getState) => {
    Client4.trackEvent('action', 'action_block_user');
    const me = getCurrentUserId(getState());
    return dispatch(savePreferences(me, [blockPreference(me, userId)]));
  };

export const unBlockUser =
  (userId: string): Thunk<true> =>
  async (dispatch, getState) => {
    Client4.trackEvent('action', 'action_unblock_user');
    const me = getCurrentUserId(getState());
    return dispatch(deletePreferences(me, [blockPreference(me, userId)]));
  };
