import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { usePreventDoubleTap } from '@/common/timing';
import { getAutolinkedUrlSchemes } from '@/entities/general/selectors';
import { openLink } from '@/markdown/view/links/open-link';
import { followLink } from '@/shell/links/links';
import { normalizeProtocol } from '@/ui/links/urls';

const ignore = () => {};

/** Opens channels and posts of the own server in the app, and everything else outside it. */
export function useLinkPress(onPermalinkPress: (postId: string, teamName: string) => void = ignore) {
  const schemes = useSelector(getAutolinkedUrlSchemes);
  const dispatch = useDispatch<Dispatch>();
  return usePreventDoubleTap(async (address: string) => {
    const url = normalizeProtocol(address);
    if (url && !(await dispatch(followLink(url, onPermalinkPress)))) await openLink(url, schemes);
  });
}
