import type { ReactElement, ReactNode, Ref } from 'react';
import type { Theme } from '@/entities/preferences/theme';
import { ownPart } from '@/platform/navigation/parts';

/** A header that scrolls sideways passes its scroll view through this, so that the panel lets it go first. */
export type ScrollFirst = (scrollView: ReactElement) => ReactNode;

export type SlideUpPanelHandle = {
  /** The argument goes to `onRequestClose` when the panel has slid out. */
  closeWithAnimation(argument?: unknown): void;
  scrollToTop(): void;
};

export type SlideUpPanelProps = {
  children: ReactNode;
  theme: Theme;
  /** The window's height when left out. */
  containerHeight?: number;
  /** Where the upper edge stands when the panel is fully open. */
  marginFromTop?: number;
  /** How much shows at first: a share of the height up to 1, else a length. */
  initialPosition?: number;
  headerHeight?: number;
  header?: (scrollFirst: ScrollFirst) => ReactNode;
  /** Without it any drag down closes the panel. */
  allowStayMiddle?: boolean;
  onRequestClose?: (argument?: unknown) => void;
  /** Called while less than a screen is left below, for content that comes bit by bit. */
  onNearEnd?: () => void;
  ref?: Ref<SlideUpPanelHandle>;
};

/** A sheet that slides up from the lower edge, follows the finger and closes when it is dragged down. */
export const SlideUpPanel = ownPart<SlideUpPanelProps>(async () => (await import('@/ui/sheets/Panel')).Panel);
