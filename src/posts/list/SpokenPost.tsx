import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getCurrentUserId } from '@/entities/base';
import { getPost } from '@/entities/posts/selectors';
import { useIsCovered } from '@/platform/navigation';
import { CommentedOnPreview } from '@/posts/row/CommentedOnPreview';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';

/** Out of sight, for screen readers: what others write while the channel shows, and that the last message has failed. */
export function SpokenPost({ postIds }: { postIds?: readonly string[] | null }) {
  const isCovered = useIsCovered();
  const [since, setSince] = useState(Date.now);
  // What comes back into sight would be said again.
  // biome-ignore lint/correctness/useExhaustiveDependencies: at each change
  useEffect(() => setSince(Date.now()), [isCovered]);
  const hasFailed = useSelector((state: StoreState) => getPost(state, postIds?.[0] ?? '')?.failed);
  const newest = useSelector((state: StoreState) => {
    const userId = getCurrentUserId(state);
    return getPost(state, postIds?.find((id) => getPost(state, id)?.user_id !== userId) ?? '');
  });
  return (
    <View aria-live="polite" style={styles.place}>
      {hasFailed && <FormattedText id="mobile.post.failed_title" />}
      {newest && newest.create_at > since && <CommentedOnPreview key={newest.id} commentedOnPost={newest} />}
    </View>
  );
}

const styles = StyleSheet.create({ place: { position: 'absolute', width: 1, height: 1, overflow: 'hidden' } });
