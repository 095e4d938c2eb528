import type { StyleProp, TextStyle } from 'react-native';
import { useSelector } from 'react-redux';
import type { Dict, UserRecord } from '@/client/records';
import { getTeammateNameDisplaySetting } from '@/entities/preferences/selectors';
import { displayUsername } from '@/entities/users/helpers';
import { getUsersByUsername } from '@/entities/users/selectors';
import { useCopySheet } from '@/markdown/view/links/useCopySheet';
import { Text } from '@/platform/text';
import type { StoreState } from '@/store/state';

export interface AtMentionProps {
  /** As it was written, so it may end with a full stop that belongs to the sentence. */
  mentionName: string;
  mentionStyle?: StyleProp<TextStyle>;
  textStyle?: StyleProp<TextStyle>;
  onPostPress?: () => void;
}

function findMentionedUser(mentionName: string, usersByUsername: Readonly<Dict<UserRecord>>): UserRecord | null {
  for (let name = mentionName.toLowerCase(); name; name = name.slice(0, -1)) {
    if (Object.hasOwn(usersByUsername, name)) return usersByUsername[name] ?? null;
    if (!/[._-]$/.test(name)) return null;
  }
  return null;
}

export function AtMention({ mentionName, mentionStyle, textStyle, onPostPress }: AtMentionProps) {
  const user = useSelector((state: StoreState) => findMentionedUser(mentionName, getUsersByUsername(state)));
  const teammateNameDisplay = useSelector(getTeammateNameDisplaySetting);
  const offerCopy = useCopySheet();

  if (!user) return <Text style={textStyle}>{`@${mentionName}`}</Text>;
  const copy = () => offerCopy({ id: 'mobile.mention.copy_mention' }, `@${user.username}`);
  return (
    <Text style={textStyle} onPress={onPostPress} onLongPress={copy}>
      <Text style={mentionStyle}>{`@${displayUsername(user, teammateNameDisplay)}`}</Text>
      {mentionName.slice(user.username.length)}
    </Text>
  );
}
