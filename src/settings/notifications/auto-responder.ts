import type { NotifyProps } from '@/client/records';

/** What the user has touched. */
export type AutoResponderEdits = { isOn?: boolean; message?: string };

type AutoResponder = { wasOn: boolean; stored: NotifyProps; edits: AutoResponderEdits; defaultMessage: string };

/** What is to be saved of the automatic reply. It never goes out without words. */
export function getAutoResponderChanges({ wasOn, stored, edits, defaultMessage }: AutoResponder): NotifyProps {
  const { isOn = wasOn, message = stored.auto_responder_message } = edits;
  const changes: NotifyProps = {};
  // Also what it was at first: it may have been saved otherwise while the page was hidden.
  if (edits.isOn !== undefined) changes.auto_responder_active = String(isOn);
  const words = message || defaultMessage;
  const isWanted = edits.message !== undefined || (isOn && !wasOn);
  if (isWanted && words !== stored.auto_responder_message) changes.auto_responder_message = words;
  return changes;
}
