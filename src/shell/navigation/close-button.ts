import type { Theme } from '@/entities/preferences/theme';
import { getImageSource } from '@/platform/icons';

/** The icon for the modals that get it from their opener. */
export const getCloseButton = (theme: Theme) => getImageSource('material', 'close', 20, theme.colors.textHighlighted);
