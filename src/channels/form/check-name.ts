import { ViewTypes } from '@/client/constants/views';
import type { MessageId, MessageValues } from '@/i18n/formatter';

const { MIN_CHANNELNAME_LENGTH: minLength, MAX_CHANNELNAME_LENGTH: maxLength } = ViewTypes;

/** What is wrong with the name of a channel. */
export function checkDisplayName(displayName: string): { id: MessageId; values?: MessageValues } | undefined {
  const { length } = displayName.trim();
  if (length === 0) return { id: 'mobile.rename_channel.display_name_required' };
  if (length > maxLength) return { id: 'mobile.rename_channel.display_name_maxLength', values: { maxLength } };
  if (length < minLength) return { id: 'mobile.rename_channel.display_name_minLength', values: { minLength } };
  return undefined;
}
