import { useCallback, useEffect, useRef, useState } from 'react';
import { afterInteractions } from '@/platform/navigation';
import { cameraRoll, checkPermission, requestPermission } from '@/platform/pickers';
import type { PickedFile } from '@/platform/pickers/types';

const PAGE = 30;

async function mayRead(): Promise<boolean> {
  const grant = await checkPermission('photo');
  return grant === 'undetermined' ? (await requestPermission('photo')) === 'granted' : grant === 'granted';
}

/** The newest pictures of the device, page by page. Who does not let the app see them still has the other buttons. */
export function useCameraRoll() {
  const [images, setImages] = useState<readonly PickedFile[]>([]);
  const [hasMore, setHasMore] = useState(false);
  const next = useRef<{ after?: string; isLoading: boolean; isLast: boolean }>({ isLoading: false, isLast: false });

  const loadMore = useCallback(async () => {
    const { after, isLoading, isLast } = next.current;
    if (isLoading || isLast) return;
    next.current.isLoading = true;
    const page = (await mayRead()) ? await cameraRoll({ first: PAGE, after }).catch(() => null) : null;
    next.current.isLoading = false;
    if (!page) return;
    const { end_cursor, has_next_page } = page.page_info;
    next.current = { after: end_cursor, isLoading: false, isLast: !has_next_page };
    setHasMore(has_next_page);
    setImages((before) => [...before, ...page.edges.map(({ node }) => node.image)]);
  }, []);
  useEffect(() => {
    const opened = afterInteractions(() => void loadMore());
    return () => opened.remove();
  }, [loadMore]);

  return { images, hasMore, loadMore: () => void loadMore() };
}
