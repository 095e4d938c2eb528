import { Path, Svg } from '@/platform/svg';

const OUTLINE =
  'M7,2H18A5,5,0,0,1,23,7V15A5,5,0,0,1,18,20H11.5L6.6,23.7A1,1,0,0,1,5,22.9V19.6A5,5,0,0,1,2,15V7A5,5,0,0,1,7,2Z' +
  'M8.6,5.2V16.6H10.9V15.8A4.1,4.1,0,1,0,10.9,9.4V5.2ZM13.46,10.7A1.9,1.9,0,0,1,13.46,14.5A1.9,1.9,0,0,1,13.46,10.7Z';

export type AppLogoProps = { width: number; height: number; color: string };

export function AppLogo({ width, height, color }: AppLogoProps) {
  return (
    <Svg width={width} height={height} viewBox="0 0 25 25" aria-hidden>
      <Path d={OUTLINE} fill={color} fillRule="evenodd" stroke="none" />
    </Svg>
  );
}
