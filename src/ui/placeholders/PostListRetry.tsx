import { StyleSheet, View } from 'react-native';
import type { Theme } from '@/entities/preferences/theme';
import { FormattedText } from '@/ui/FormattedText';
import { RetrySign } from '@/ui/icons/RetrySign';
import { Touchable } from '@/ui/touch/Touchable';

export type PostListRetryProps = { retry: () => void; theme: Theme };

/** Stands in for posts that could not be loaded. */
export function PostListRetry({ retry, theme }: PostListRetryProps) {
  const { stateInfo } = theme.colors;
  return (
    <View style={styles.container}>
      <Touchable testID="post-list-retry" onPress={retry} style={styles.button}>
        <View style={styles.circle}>
          <RetrySign size={50} color={stateInfo} />
        </View>
        <FormattedText id="mobile.post.retry" style={[styles.text, { color: stateInfo }]} />
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  container: { alignItems: 'center', flex: 1, justifyContent: 'center' },
  button: { alignItems: 'center', justifyContent: 'center' },
  circle: {
    alignItems: 'center',
    backgroundColor: '#ddd',
    borderRadius: 30,
    height: 60,
    justifyContent: 'center',
    width: 60,
  },
  text: { marginTop: 15 },
});
