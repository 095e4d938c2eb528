import { General } from '@/client/constants/general';
import type { ActionError } from '@/common/errors';
import { getErrorText } from '@/i18n/errors';
import type { MessageDescriptor, MessageValues } from '@/i18n/formatter';
import type { IntlShape } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { onAppeared, onDisappeared } from '@/platform/navigation';
import { flashMessage } from '@/shell/navigation/navigation';

/** They close by themselves once something was chosen there. */
const PASSING = new Set(['PostOptions', 'JoinChannelAuth']);

/** The screen that the user is on. Whoever comes back to one is there anew. */
let here = { id: '' };
onAppeared(({ componentId: id, kind }) => {
  if (kind === 'screen' && !PASSING.has(id) && id !== here.id) here = { id };
});
onDisappeared(({ componentId, kind }) => {
  if (kind === 'screen' && componentId === here.id) here = { id: '' };
});

/** Where the user was when they asked for something. */
export type Place = {
  isLeft(): boolean;
  /** Tells what went wrong. Who has gone on gets no question in the middle of a word. */
  tell(
    intl: IntlShape,
    error: Partial<ActionError> | undefined,
    fallback: MessageDescriptor,
    values?: MessageValues,
  ): void;
};

/**
 * For whoever asks the server before showing a channel or going back: to be called first. On a slow line the user may be
 * writing elsewhere when the answer comes, and is not taken away from there.
 */
export function notePlace(): Place {
  const noted = here;
  const isLeft = () => here !== noted;
  return {
    isLeft,
    tell: (intl, error, fallback, values) => {
      const text = getErrorText(intl, error, fallback, values);
      if (isLeft()) flashMessage(General.FEEDBACK_TYPES.ERROR, '', text, 'mobile.flash_message.oops');
      else alert('', text);
    },
  };
}

/** To be called when the screen that the user is on shows something else from now on. */
export function leavePlace(): void {
  here = { ...here };
}
