import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Divider } from '@/ui/kit/Divider';

export type StepProgressBarProps = {
  total?: number;
  /** The step shown now, counted from 0. */
  current?: number;
  height?: number;
};

/** The thin bar along the top of a form of several steps. It takes no room. */
export function StepProgressBar({ total = 4, current = 0, height = 3 }: StepProgressBarProps) {
  const { primaryMain, absoluteLight } = useSelector(getTheme).colors;
  return (
    <View
      accessibilityRole="progressbar"
      aria-valuemin={0}
      aria-valuemax={total}
      aria-valuenow={Math.max(0, Math.min(current + 1, total))}
      style={{ flexDirection: 'row', position: 'absolute', top: 0, left: 0, right: 0 }}
    >
      {Array.from({ length: total }, (_, step) => (
        <Divider key={`key_${step}`} height={height} color={step <= current ? `${primaryMain}50` : absoluteLight} />
      ))}
    </View>
  );
}
