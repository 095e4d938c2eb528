import type { ReactElement } from 'react';
import { POST_TYPES } from '@/client/constants/posts';
import type { Dict } from '@/client/records';
import { toText } from '@/common/to-text';
import type { MessageId } from '@/i18n/formatter';
import type { IntlShape } from '@/i18n/IntlProvider';
import { MarkdownView } from '@/markdown/view/MarkdownView';
import type { MessageStyles } from '@/posts/row/message-styles';

type Inputs = { postType: string; postProps?: Dict<unknown> | null; onPress?: () => void };
type Value = { old: string; new: string; oldName: string; newName: string; texts: Texts };
type Texts = { both?: MessageId; onlyNew?: MessageId; onlyOld?: MessageId };

const HEADER = 'mobile.system_message.update_channel_header_message_and_forget';
const NAME = 'mobile.system_message.update_channel_displayname_message_and_forget';
const PURPOSE = 'mobile.system_message.update_channel_purpose_message';
const ARCHIVED = 'mobile.system_message.channel_archived_message';

/** By type, where the old and the new value stand in the post and in the text, and the text for what there is. */
const CHANGES: ReadonlyMap<string, Value> = new Map([
  [
    POST_TYPES.HEADER_CHANGE,
    {
      old: 'old_header',
      new: 'new_header',
      oldName: 'oldHeader',
      newName: 'newHeader',
      texts: { both: `${HEADER}.updated_from`, onlyNew: `${HEADER}.updated_to`, onlyOld: `${HEADER}.removed` },
    },
  ],
  [
    POST_TYPES.DISPLAYNAME_CHANGE,
    {
      old: 'old_displayname',
      new: 'new_displayname',
      oldName: 'oldDisplayName',
      newName: 'newDisplayName',
      texts: { both: `${NAME}.updated_from` },
    },
  ],
  [
    POST_TYPES.PURPOSE_CHANGE,
    {
      old: 'old_purpose',
      new: 'new_purpose',
      oldName: 'oldPurpose',
      newName: 'newPurpose',
      texts: { both: `${PURPOSE}.updated_from`, onlyNew: `${PURPOSE}.updated_to`, onlyOld: `${PURPOSE}.removed` },
    },
  ],
]);

/** What happened to the channel, in the language of the reader; nothing when the post does not tell enough for that. */
export function describeChange(type: string, props: Inputs['postProps'], intl: IntlShape): string | null {
  const name = toText(props?.username);
  if (!name) return null;
  const username = name.startsWith('@') ? name : `@${name}`;
  if (type === POST_TYPES.CHANNEL_DELETED) return intl.formatMessage({ id: ARCHIVED }, { username });

  const change = CHANGES.get(type);
  if (!change) return null;
  const before = toText(props?.[change.old]);
  const after = toText(props?.[change.new]);
  const { both, onlyNew, onlyOld } = change.texts;
  const id = before && after ? both : after ? onlyNew : before ? onlyOld : undefined;
  return id ? intl.formatMessage({ id }, { username, [change.oldName]: before, [change.newName]: after }) : null;
}

export function renderSystemMessage(
  { postType, postProps, onPress }: Inputs,
  { messageStyle, textStyles }: MessageStyles,
  intl: IntlShape,
): ReactElement | null {
  const value = describeChange(postType, postProps, intl);
  return value === null ? null : (
    <MarkdownView baseTextStyle={messageStyle} textStyles={textStyles} onPostPress={onPress} value={value} />
  );
}
