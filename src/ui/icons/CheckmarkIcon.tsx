import { Path, Svg } from '@/platform/svg';

export type CheckmarkIconProps = { width: number; height: number; color: string };

export function CheckmarkIcon({ width, height, color }: CheckmarkIconProps) {
  return (
    <Svg width={width} height={height} viewBox="0 0 12 12" aria-hidden>
      <Path d="M10.4 1.6 12 3.2 4.6 10.6 0 6 1.6 4.4 4.6 7.4Z" fill={color} />
    </Svg>
  );
}
