import { Path, Svg } from '@/platform/svg';

/** Drawn and not loaded with a font or as a picture, because it is needed just when there is no connection. */
export function RetrySign({ size, color }: { size: number; color: string }) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" aria-hidden>
      <Path
        d="M20.5 4.5v5h-5M20 9.5a8.5 8.5 0 1 0 .2 5"
        fill="none"
        stroke={color}
        strokeLinecap="round"
        strokeLinejoin="round"
        strokeWidth={2.2}
      />
    </Svg>
  );
}
