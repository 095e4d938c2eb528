import type { ReactNode } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { usePreventDoubleTap } from '@/common/timing';
import { getAutolinkedUrlSchemes } from '@/entities/general/selectors';
import { Text } from '@/platform/text';
import { followLink } from '@/shell/links/links';
import { normalizeProtocol } from '@/ui/links/urls';
import { openLink } from './open-link';
import { useCopySheet } from './useCopySheet';

export interface MarkdownLinkProps {
  href: string;
  children: ReactNode;
  onPermalinkPress?: (postId: string, teamName: string) => void;
}

const ignore = () => {};

/** Opens channels and posts of the own server in the app, and everything else outside it. */
export function MarkdownLink({ href, children, onPermalinkPress }: MarkdownLinkProps) {
  const schemes = useSelector(getAutolinkedUrlSchemes);
  const dispatch = useDispatch<Dispatch>();
  const offerCopy = useCopySheet();

  const press = usePreventDoubleTap(async () => {
    const url = normalizeProtocol(href);
    if (url && !(await dispatch(followLink(url, onPermalinkPress ?? ignore)))) await openLink(url, schemes);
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
