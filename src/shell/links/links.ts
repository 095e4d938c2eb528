import type { PlainThunk } from '@/client/actions/types';
import { DeepLinkTypes } from '@/client/constants/navigation';
import type { AppStore } from '@/common/store-holder';
import { getCurrentCompanyTeamId, getCurrentUser } from '@/entities/base';
import { getChannelByNameAndTeamName } from '@/entities/channels/actions';
import { getChannelsNameMapInTeam } from '@/entities/channels/selectors';
import { getConfig, getCurrentUrl } from '@/entities/general/selectors';
import { selectFocusedPostId } from '@/entities/posts/received';
import { selectTeam } from '@/entities/teams/actions';
import { getCurrentTeam, getTeamByName } from '@/entities/teams/selectors';
import { hasCreatedProfile, hasEmploymentInfo } from '@/entities/users/helpers';
import { createIntl } from '@/i18n/IntlProvider';
import { isOpen } from '@/platform/navigation';
import { loadChannelsByTeamName } from '@/shell/chat/channel';
import { getCurrentLocale } from '@/shell/device/locale';
import { matchDeepLink } from '@/shell/links/match-deep-link';
import { showModalOverCurrentContext } from '@/shell/navigation/navigation';
import { notePlace } from '@/shell/navigation/place';
import { openChannel } from '@/shell/open-channel';
import { TelemetryRecorder } from '@/shell/reports/telemetry';
import { setDeepLinkURL } from '@/shell/root-actions';
import { getCurrentServerUrl } from '@/shell/session/credentials';

/** Opens the channel that a link names, also one of another team or one that was not loaded yet. */
export const handleSelectChannelByName =
  (channelName: string, teamName?: string, displayName = channelName): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const place = notePlace();
    const state = getState();
    const current = getCurrentTeam(state);
    const team = teamName ? getTeamByName(state, teamName) : current;
    const known = team && getChannelsNameMapInTeam(state, team.id)[channelName];
    const { data: channel, error } = known
      ? { data: known }
      : await dispatch(getChannelByNameAndTeamName(teamName || (current?.name ?? ''), channelName));
    if (!channel) {
      const intl = createIntl(getCurrentLocale(state));
      place.tell(intl, error, { id: 'mobile.join_channel.error' }, { displayName });
      return;
    }
    if (place.isLeft()) return;
    // The company's channels are there in every team, and nothing leads back to the one before.
    const isAtHand = !team || team.id === current?.id || team.id === getCurrentCompanyTeamId(state);
    if (!isAtHand) dispatch(selectTeam(team));
    await dispatch(openChannel(channel.id, place));
  };

const BACKDROP = { layout: { backgroundColor: 'rgba(0,0,0,0.2)' } };

/** Shows a post with those around it. A view that is open already goes on to this post. */
export const showPermalinkView =
  (postId: string, isPermalink = true): PlainThunk =>
  (dispatch) => {
    dispatch(selectFocusedPostId(postId));
    if (isOpen('Permalink')) return;
    const onClose = () => dispatch(selectFocusedPostId(''));
    void showModalOverCurrentContext('Permalink', { isPermalink, onClose }, BACKDROP);
  };

/** Follows a link to a post. */
export const handlePermalinkPress =
  (postId: string, teamName: string): PlainThunk =>
  (dispatch) => {
    TelemetryRecorder.start(['post_list:permalink']);
    void dispatch(loadChannelsByTeamName(teamName));
    dispatch(showPermalinkView(postId));
  };

/** Follows an address of the own server inside the app. Answers false for any other, which is left to the caller. */
export const followLink =
  (url: string, onPermalink?: (postId: string, teamName: string) => void): PlainThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const state = getState();
    const link = matchDeepLink(url, getCurrentUrl(state) || (await getCurrentServerUrl()), getConfig(state).SiteURL);
    if (link?.type === DeepLinkTypes.PERMALINK) {
      if (onPermalink) onPermalink(link.postId, link.teamName);
      else dispatch(handlePermalinkPress(link.postId, link.teamName));
    } else if (link) {
      await dispatch(handleSelectChannelByName(link.channelName, link.teamName));
    }
    return link !== null;
  };

/**
 * Follows each link that the app is opened by, also the one that has started it. For the tabs, which call it when they
 * are there: until then the link waits in the store.
 */
export function followDeepLinks(store: AppStore): () => void {
  const follow = () => {
    const { deepLinkURL } = store.getState().views.root;
    const user = getCurrentUser(store.getState());
    // Steps of signing up that are still missing would take its place.
    if (!deepLinkURL || !user || !hasCreatedProfile(user) || !hasEmploymentInfo(user)) return;
    store.dispatch(setDeepLinkURL(''));
    void store.dispatch(followLink(deepLinkURL));
  };
  follow();
  return store.subscribe(follow);
}
