import { themes } from '@/entities/preferences/theme';

/** Whoever shares comes from another app, which knows nothing of a theme that was chosen here. */
export const { colors } = themes.default;
