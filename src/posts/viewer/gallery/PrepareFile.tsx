import { StyleSheet, View } from 'react-native';
import { Text } from '@/platform/text';
import { AnimatedProgressBar } from '@/posts/viewer/gallery/AnimatedProgressBar';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';

const WHITE = '#fff';

/** How much of a file is on the device that is to be handed on. `part` goes from 0 to 1. */
export function PrepareFile({ part, height }: { part: number; height: number }) {
  const tenths = Math.round(part * 10);
  return (
    <View testID="prepare-file" style={[styles.bar, { height }]}>
      <FormattedText id="mobile.prepare_file.text" style={styles.text} />
      <View style={styles.progress}>
        <AnimatedProgressBar progress={tenths / 10} color={WHITE} />
      </View>
      {tenths < 10 ? (
        <Text style={styles.text}>{`${tenths * 10}%`}</Text>
      ) : (
        <AmbrellIcon name="check" size={24} color={WHITE} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 16,
    backgroundColor: '#000',
  },
  text: { color: WHITE, fontSize: 16, lineHeight: 20, fontWeight: '600' },
  progress: { flex: 1 },
});
