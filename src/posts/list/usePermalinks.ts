import { useEffect, useRef } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { DeepLinkTypes } from '@/client/constants/navigation';
import { getConfig, getCurrentUrl } from '@/entities/general/selectors';
import { selectFocusedPostId } from '@/entities/posts/received';
import { showModalOverCurrentContext } from '@/shell/navigation/navigation';
import { TelemetryRecorder } from '@/shell/reports/telemetry';
import { setDeepLinkURL } from '@/shell/root-actions';
import { handleSelectChannelByName, loadChannelsByTeamName } from '@/shell/views/channel';
import type { StoreState } from '@/store/state';
import { matchDeepLink } from '@/ui/links/urls';
import { changeOpacity } from '@/ui/theme/theme';

const BACKDROP = { layout: { backgroundColor: changeOpacity('#000', 0.2) } };

/**
 * Opens the posts that links lead to: those in messages, through the answered function, and those that the app was
 * opened by while the list was there.
 */
export function usePermalinks(
  onPermalinkPress?: (postId: string, fromList: true) => void,
): (postId: string, teamName: string) => void {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const isShowing = useRef(false);

  const showPermalinkView = (postId: string) => {
    dispatch(selectFocusedPostId(postId));
    if (isShowing.current) return;
    isShowing.current = true;
    const onClose = () => {
      dispatch(selectFocusedPostId(''));
      isShowing.current = false;
    };
    void showModalOverCurrentContext('Permalink', { isPermalink: true, onClose }, BACKDROP);
  };

  const handlePermalinkPress = (postId: string, teamName: string) => {
    TelemetryRecorder.start(['post_list:permalink']);
    if (onPermalinkPress) {
      onPermalinkPress(postId, true);
      return;
    }
    void dispatch(loadChannelsByTeamName(teamName));
    showPermalinkView(postId);
  };

  const handleDeepLink = (url: string) => {
    const state = store.getState();
    // Another list that is mounted may have opened it already.
    if (state.views.root.deepLinkURL !== url) return;
    dispatch(setDeepLinkURL(''));
    const link = matchDeepLink(url, getCurrentUrl(state), getConfig(state).SiteURL);
    if (link?.type === DeepLinkTypes.CHANNEL) {
      void dispatch(handleSelectChannelByName(link.channelName, link.teamName));
    } else if (link?.type === DeepLinkTypes.PERMALINK) {
      handlePermalinkPress(link.postId, link.teamName);
    }
  };

  const deepLinkURL = useSelector((state: StoreState) => state.views.root.deepLinkURL);
  const latest = useRef({ handleDeepLink, handlePermalinkPress });
  const lastURL = useRef(deepLinkURL);
  useEffect(() => {
    latest.current = { handleDeepLink, handlePermalinkPress };
  });
  useEffect(() => {
    if (deepLinkURL && deepLinkURL !== lastURL.current) latest.current.handleDeepLink(deepLinkURL);
    lastURL.current = deepLinkURL;
  }, [deepLinkURL]);

  // The rows get one function for good, so that they need not be drawn again.
  return useRef((postId: string, teamName: string) => latest.current.handlePermalinkPress(postId, teamName)).current;
}
