import type { Theme } from '@/entities/preferences/theme';

/** Opens the dialogs that integrations send while its screen shows. It draws nothing; so far it opens none. */
export function InteractiveDialogController(_: { theme: Theme }) {
  return null;
}
