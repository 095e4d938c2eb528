import { useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { useStore } from 'react-redux';
import { usePreventDoubleTap } from '@/common/timing';
import { recordOpeningTime } from '@/posts/row/opening-time';
import type { PostBodyProps } from '@/posts/row/PostBody';
import { showModalOverCurrentContext } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { changeOpacity } from '@/ui/theme/theme';

const BACKDROP = { layout: { backgroundColor: changeOpacity('#000', 0.2) } };

/** So few characters in one paragraph fill no screen, and measuring them would cost more than drawing them. */
const SHORT = 200;
const isSurelyShort = (message: string): boolean =>
  message.length <= SHORT && !message.includes('\n') && !message.includes('![');

/** A message that fills most of the screen can be opened on its own. */
export function useLongPost({ row: { post }, isLastPost, showLongPost, ...inputs }: PostBodyProps) {
  const store = useStore<StoreState>();
  const [isLongPost, setLongPost] = useState(false);

  const openLongPost = usePreventDoubleTap(() => {
    const { onHashtagPress, onPermalinkPress } = inputs;
    void showModalOverCurrentContext('LongPost', { postId: post.id, onHashtagPress, onPermalinkPress }, BACKDROP);
  });

  const measurePost = ({ nativeEvent }: LayoutChangeEvent) => {
    const maxHeight = Math.round(0.6 * store.getState().device.dimension.deviceHeight + 60);
    if (!showLongPost) setLongPost(nativeEvent.layout.height >= maxHeight);
    if (isLastPost) recordOpeningTime();
  };

  // Somebody may have shortened it.
  const isShort = isSurelyShort(post.message);
  return {
    isLongPost: isLongPost && !isShort,
    openLongPost,
    onLayout: isLastPost || !isShort ? measurePost : undefined,
  };
}
