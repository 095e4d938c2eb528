import { useSelector } from 'react-redux';
import type { PostRecord } from '@/client/records';
import { getTheme } from '@/entities/preferences/selectors';
import type { IconImage } from '@/platform/icons/types';
import { ReportPostForm } from '@/posts/report/ReportPostForm';
import { useCloseButton } from '@/ui/screens/useCloseButton';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { useNavigatorStyles } from '@/ui/theme/theme';

export type ReportPostProps = { componentId: string; post: PostRecord; closeButton?: IconImage };

/** Tells the moderators of a message by somebody else. */
export function ReportPost({ componentId, post, closeButton }: ReportPostProps) {
  const theme = useSelector(getTheme);
  useNavigatorStyles(componentId, theme);
  useTopBarButtons(componentId, { left: useCloseButton('close-edit-post', closeButton) });
  return <ReportPostForm post={post} />;
}
