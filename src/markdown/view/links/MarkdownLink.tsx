import type { ReactNode } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { DeepLinkTypes } from '@/client/constants/navigation';
import { usePreventDoubleTap } from '@/common/timing';
import { getAutolinkedUrlSchemes, getConfig, getCurrentUrl } from '@/entities/general/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { getCurrentServerUrl } from '@/shell/session/credentials';
import { handleSelectChannelByName } from '@/shell/views/channel';
import { alertErrorWithFallback } from '@/shell/views/utils';
import type { StoreState } from '@/store/state';
import { matchDeepLink, normalizeProtocol } from '@/ui/links/urls';
import { joinError } from './MarkdownChannelLink';
import { openLink } from './open-link';
import { useCopySheet } from './useCopySheet';

export interface MarkdownLinkProps {
  href: string;
  children: ReactNode;
  onPermalinkPress?: (postId: string, teamName: string) => void;
}

/** Opens channels and posts of the own server in the app, and everything else outside it. */
export function MarkdownLink({ href, children, onPermalinkPress }: MarkdownLinkProps) {
  const serverURL = useSelector(getCurrentUrl);
  const siteURL = useSelector((state: StoreState) => getConfig(state).SiteURL);
  const schemes = useSelector(getAutolinkedUrlSchemes);
  const dispatch = useDispatch<Dispatch>();
  const offerCopy = useCopySheet();
  const intl = useIntl();

  const press = usePreventDoubleTap(async () => {
    const url = normalizeProtocol(href);
    if (!url) {
      return;
    }
    const link = matchDeepLink(url, serverURL || (await getCurrentServerUrl()), siteURL);
    if (link?.type === DeepLinkTypes.CHANNEL) {
      const result = await dispatch(handleSelectChannelByName(link.channelName, link.teamName));
      if (result?.error) {
        alertErrorWithFallback(intl, result.error, joinError, { displayName: link.channelName });
      }
    } else if (link?.type === DeepLinkTypes.PERMALINK) {
      onPermalinkPress?.(link.postId, link.teamName);
    } else {
      await openLink(url, schemes);
    }
  });

  return (
    <Text
      accessibilityRole="link"
      onPress={() => press()}
      onLongPress={() => offerCopy({ id: 'mobile.markdown.link.copy_url', defaultMessage: 'Copy URL' }, href)}
    >
      {children}
    </Text>
  );
}
