import { Path, Svg } from '@/platform/svg';

export type PaperPlaneIconProps = { width: number; height: number; color: string };

export function PaperPlaneIcon({ width, height, color }: PaperPlaneIconProps) {
  return (
    <Svg width={width} height={height} viewBox="0 0 16 14" aria-hidden>
      <Path d="M0.6 0.1 15.6 6.5a0.55 0.55 0 0 1 0 1L0.6 13.9 0 13.4 1.7 8 9.4 7 1.7 6 0 0.6Z" fill={color} />
    </Svg>
  );
}
