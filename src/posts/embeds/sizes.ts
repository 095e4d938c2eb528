import { DeviceTypes } from '@/client/constants/device';
import type { DeviceState } from '@/store/state';

type Dimensions = DeviceState['dimension'];

/** What stands beside the pictures and pages of a message, and what an answer takes in addition. */
const BESIDE = { picture: 66, page: 93, attachment: 100 };
const REPLY = 13;

const smallerSide = ({ deviceWidth, deviceHeight }: Dimensions): number => Math.min(deviceWidth, deviceHeight);

/** The room for a picture below the words of a message, however the device is held. */
export const getRoom = (device: Dimensions, kind: keyof typeof BESIDE, isReplyPost = false): number =>
  smallerSide(device) -
  BESIDE[kind] -
  (isReplyPost ? REPLY : 0) -
  (DeviceTypes.IS_TABLET && kind !== 'attachment' ? DeviceTypes.TABLET_WIDTH : 0);

const BESIDE_VIDEO = 78;
export const VIDEO_BOX = { width: 297, height: 150 };

/** The still of a video is as wide as it may be, and cut at its edges. */
export function calculateYouTubeImageDimensions(device: Dimensions, width: number, height: number) {
  const boxWidth = Math.min(smallerSide(device) - BESIDE_VIDEO, VIDEO_BOX.width);
  const boxHeight = height <= VIDEO_BOX.height ? height : Math.min((height / width) * boxWidth, VIDEO_BOX.height);
  return { width: height > width ? (width / height) * boxHeight : boxWidth, height: boxHeight };
}
