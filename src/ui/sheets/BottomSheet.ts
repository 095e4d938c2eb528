import { showModalOverCurrentContext } from '@/shell/navigation/navigation';

export const BottomSheet = {
  /**
   * Shows the options that stand before the cancel button, which the sheet draws itself. Tells the index of the chosen
   * one; a cancelled sheet tells nothing.
   */
  showBottomSheetWithOptions(
    { options, cancelButtonIndex = 0 }: { options: string[]; cancelButtonIndex?: number },
    callback: (index: number) => void,
  ): void {
    const items = options.slice(0, cancelButtonIndex).map((text, index) => ({ text, action: () => callback(index) }));
    void showModalOverCurrentContext('OptionsModal', { items });
  },
};
