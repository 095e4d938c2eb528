import type { Theme } from '@/entities/preferences/theme';
import type { IntlShape } from '@/i18n/IntlProvider';
import { getCloseButton } from '@/shell/navigation/close-button';
import { showModal } from '@/shell/navigation/navigation';

/** The glyph of what opens the picker. */
export const ADD_REACTION = '\uE94D';

/** Lets the user choose from all emoji. The picker closes itself. */
export async function openReactionPicker(
  intl: IntlShape,
  theme: Theme,
  onEmojiPress: (emojiName: string) => void,
): Promise<void> {
  const closeButton = await getCloseButton(theme);
  const title = intl.formatMessage({ id: 'mobile.post_info.add_reaction' });
  await showModal('AddReaction', title, { closeButton, onEmojiPress });
}
