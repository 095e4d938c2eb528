import type { ReactNode } from 'react';
import { useCopySheet } from '@/markdown/view/links/useCopySheet';
import { useLinkPress } from '@/markdown/view/links/useLinkPress';
import { Text } from '@/platform/text';

export interface MarkdownLinkProps {
  href: string;
  children: ReactNode;
  onPermalinkPress?: (postId: string, teamName: string) => void;
}

export function MarkdownLink({ href, children, onPermalinkPress }: MarkdownLinkProps) {
  const offerCopy = useCopySheet();
  const press = useLinkPress(onPermalinkPress);
  return (
    <Text
      accessibilityRole="link"
      onPress={() => press(href)}
      onLongPress={() => offerCopy({ id: 'mobile.markdown.link.copy_url' }, href)}
    >
      {children}
    </Text>
  );
}
