import type { BannerType, DropdownBannerHandle } from '@/platform/widgets/types';

class Helper {
  dropDown: DropdownBannerHandle | null = null;
  onClose: (() => void) | null = null;

  setDropDown = (dropDown: DropdownBannerHandle | null): void => {
    if (dropDown) this.dropDown = dropDown;
  };
  show = (type: BannerType, title: string, message: string): void => {
    this.dropDown?.alertWithType(type, title, message);
  };
  setOnClose = (onClose: () => void): void => {
    this.onClose = onClose;
  };
  invokeOnClose = (): void => this.onClose?.();
}

/** Drives the banner that was drawn last. */
export const AlertHelper = new Helper();
