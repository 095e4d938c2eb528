import type { Theme } from '@/entities/preferences/theme';

export type BulletinLinkPreviewProps = {
  url: string;
  theme: Theme;
  onPermalinkPress?: (postId: string, teamName: string) => void;
};

/** Tells what the first link of a bulletin leads to. Nothing is drawn yet. */
export function BulletinLinkPreview(_: BulletinLinkPreviewProps) {
  return null;
}
