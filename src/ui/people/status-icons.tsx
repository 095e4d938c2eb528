import { Path, Svg } from '@/platform/svg';

export type StatusIconProps = { width: number; height: number; color: string };

/** One shape in one colour; overlapping parts are holes. */
const drawn = (side: number, path: string, opacity = 1) =>
  function StatusIcon({ width, height, color }: StatusIconProps) {
    return (
      <Svg width={width} height={height} viewBox={`0 0 ${side} ${side}`}>
        <Path d={path} fill={color} fillOpacity={opacity} fillRule="evenodd" />
      </Svg>
    );
  };

const DISC = 'M10,0A10,10,0,1,1,10,20A10,10,0,1,1,10,0Z';
const PERSON =
  'M4.6,0.4A2.6,2.6,0,1,1,4.6,5.6A2.6,2.6,0,1,1,4.6,0.4ZM0,11V9.6A3.2,3.2,0,0,1,3.2,6.4H5.6A2,2,0,0,1,6.4,6.6A4.4,4.4,0,0,0,5.6,11Z';

export const OnlineIcon = drawn(20, `${DISC}M8.6,14.3L15.4,7.5L14,6.1L8.6,11.5L6,8.9L4.6,10.3Z`);
export const AwayIcon = drawn(20, `${DISC}M9,4.5H11V9.6L14.2,12.8L12.8,14.2L9,10.4Z`);
export const DndIcon = drawn(20, `${DISC}M5,9H15V11H5Z`);
export const OfflineIcon = drawn(20, `${DISC}M10,2A8,8,0,1,0,10,18A8,8,0,1,0,10,2Z`, 0.5);
export const ArchiveIcon = drawn(14, 'M1,1H13V4H1ZM2,5H12V13H2ZM5,6.5V7.7H9V6.5Z');
export const OnlineAvatar = drawn(12, `${PERSON}M8.6,11.4L12,8L11.1,7.1L8.6,9.6L7.5,8.5L6.6,9.4Z`);
export const AwayAvatar = drawn(12, `${PERSON}M8.4,6.6H9.6V8.9L11.2,10.5L10.4,11.3L8.4,9.3Z`);
export const DndAvatar = drawn(12, `${PERSON}M6.8,8.4H11.8V9.8H6.8Z`);
export const OfflineAvatar = drawn(
  12,
  `${PERSON}M7.5,6.8L9.3,8.6L11.1,6.8L12,7.7L10.2,9.5L12,11.3L11.1,12L9.3,10.4L7.5,12L6.6,11.3L8.4,9.5L6.6,7.7Z`,
);
