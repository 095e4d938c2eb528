import { DeviceTypes } from '@/client/constants/device';
import { ViewTypes } from '@/client/constants/views';

/** The room that screens keep at their sides in landscape, beside a notch. Elsewhere their own spacing applies. */
const beside = (isLandscape: boolean, extra: number): number | undefined =>
  isLandscape && DeviceTypes.IS_IPHONE_WITH_INSETS ? ViewTypes.IOS_HORIZONTAL_LANDSCAPE + extra : undefined;

export const paddingHorizontal = (isLandscape: boolean, extra = 0) => {
  const size = beside(isLandscape, extra);
  return size ? { paddingHorizontal: size } : undefined;
};

export const paddingLeft = (isLandscape: boolean, extra = 0) => {
  const size = beside(isLandscape, extra);
  return size ? { paddingLeft: size } : undefined;
};

export const paddingRight = (isLandscape: boolean, extra = 0) => {
  const size = beside(isLandscape, extra);
  return size ? { paddingRight: size } : undefined;
};

export const marginHorizontal = (isLandscape: boolean, extra = 0) => {
  const size = beside(isLandscape, extra);
  return size ? { marginHorizontal: size } : undefined;
};
