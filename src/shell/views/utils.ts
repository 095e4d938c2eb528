import { createSelector } from 'reselect';
import type { ThunkResult } from '@/client/actions/types';
import { Posts } from '@/client/constants/posts';
import type { ChannelRecord, PostRecord, UserRecord } from '@/client/records';
import type { ActionError } from '@/common/errors';
import { getUserIdFromChannelName } from '@/entities/channels/helpers';
import { getChannelByName } from '@/entities/channels/selectors';
import { getTeamByName } from '@/entities/teams/selectors';
import { getCurrentUserId, getUsers } from '@/entities/users/base';
import { getErrorText } from '@/i18n/errors';
import type { MessageDescriptor, MessageValues } from '@/i18n/formatter';
import { alert } from '@/platform/alert';
import type { AlertButton } from '@/platform/alert/types';
import { haptic } from '@/platform/touch';
import type { StoreState } from '@/store/state';

// --- Selectors of the channel screens ---

type DirectChannel = Pick<ChannelRecord, 'name'> | null | undefined;

/** The other person of a direct channel, or oneself in a channel with oneself. */
export const getChannelMembersForDm = createSelector(
  [getUsers, getCurrentUserId, (_: StoreState, channel: DirectChannel) => channel?.name],
  (users, currentUserId, name): UserRecord[] => {
    const user = name ? users[getUserIdFromChannelName(currentUserId, name)] : undefined;
    return user ? [user] : [];
  },
);

export const getChannelNameForSearchAutocomplete = (state: StoreState, channelId: string): string =>
  state.entities.channels.channels[channelId]?.display_name || '';

export const getChannelReachable = (state: StoreState, channelName: string, teamName: string): ChannelRecord | null =>
  getTeamByName(state, teamName) ? getChannelByName(state, channelName) : null;

// --- Alerts ---

type Formatter = { formatMessage(message: MessageDescriptor, values?: MessageValues): string };

export function alertErrorWithFallback(
  intl: Formatter,
  error: Partial<ActionError> | null | undefined,
  fallbackMessage: MessageDescriptor,
  values?: MessageValues,
  buttons?: AlertButton[],
): void {
  alert('', getErrorText(intl, error, fallbackMessage, values), buttons);
}

/** Tells of the first result that failed for want of a permission. */
export function alertErrorIfInvalidPermissions(results: ThunkResult | readonly ThunkResult[]): void {
  const refused = [results].flat().find(({ error }) => error?.status_code === 403);
  if (refused?.error) alert(refused.error.message);
}

// --- Small helpers ---

export const fromAutoResponder = (post: Pick<PostRecord, 'type'>): boolean => post.type === Posts.SYSTEM_AUTO_RESPONDER;

export const toTitleCase = (text: string): string =>
  text.replace(/\w\S*/g, (word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase());

export const emptyFunction = (): void => {};

export const hapticFeedback = (method: 'impactLight' = 'impactLight'): void => haptic(method);

/**
 * Runs `fn` with these arguments at most once in `wait` ms; the last call of a burst is followed by a run.
 * What the returned function is called with does not matter.
 */
export function throttle<A extends unknown[]>(fn: (...args: A) => unknown, wait: number, ...args: A): () => void {
  let lastRun: number | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const run = () => {
    lastRun = Date.now();
    fn(...args);
  };

  return () => {
    if (lastRun === undefined) {
      run();
      return;
    }
    clearTimeout(timer);
    timer = setTimeout(run, Math.max(0, wait - (Date.now() - lastRun)));
  };
}

/** A post that is still being sent is named after its author. */
export const isPendingPost = (postId: string, userId: string): boolean => postId.startsWith(userId);

/** Their stored state cannot be taken over. */
const REFUSED_VERSIONS = ['1.29.0'];

export const validatePreviousVersion = (version: string | null | undefined): boolean =>
  Boolean(version) && !REFUSED_VERSIONS.includes(version ?? '');
