import type { BannerType, DropdownBannerHandle } from '@/platform/widgets/types';

/** Drives the banner that was drawn last. */
export const AlertHelper = {
  dropDown: null as DropdownBannerHandle | null,
  onClose: undefined as (() => void) | undefined,

  setDropDown(dropDown: DropdownBannerHandle | null): void {
    if (dropDown) AlertHelper.dropDown = dropDown;
  },
  show(type: BannerType, title: string, message: string): void {
    AlertHelper.dropDown?.alertWithType(type, title, message);
  },
  setOnClose(onClose: () => void): void {
    AlertHelper.onClose = onClose;
  },
  invokeOnClose(): void {
    AlertHelper.onClose?.();
  },
};
