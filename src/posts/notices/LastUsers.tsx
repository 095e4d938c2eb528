import { useState } from 'react';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { FormattedMarkdownText } from '@/markdown/view/FormattedMarkdownText';
import { MarkdownView } from '@/markdown/view/MarkdownView';
import { Text } from '@/platform/text';
import type { Activity } from '@/posts/notices/user-activity-text';
import type { MessageStyles } from '@/posts/row/message-styles';
import { FormattedText } from '@/ui/FormattedText';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type LastUsersProps = {
  /** What happened, as the message ids name it. */
  activity: Activity;
  usernames: string[];
  actor: string;
  textStyles: MessageStyles['textStyles'];
};

/** Names the first of many people and how many others there are; a tap names them all. */
export function LastUsers({ activity, usernames, actor, textStyles }: LastUsersProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const [isExpanded, setExpanded] = useState(false);

  if (isExpanded) {
    const text = intl.formatMessage(
      { id: `combined_system_message.${activity}.many_expanded` as const },
      { users: usernames.slice(0, -1).join(', '), lastUser: usernames.at(-1), actor },
    );
    return <MarkdownView baseTextStyle={style.text} textStyles={textStyles} value={text} />;
  }
  const common = { baseTextStyle: style.text, style: style.text, textStyles, theme };
  return (
    <Text style={style.text}>
      <FormattedMarkdownText id="last_users_message.first" values={{ firstUser: usernames[0] }} {...common} />{' '}
      <FormattedText
        id="last_users_message.others"
        values={{ numOthers: usernames.length - 1 }}
        accessibilityRole="button"
        onPress={() => setExpanded(true)}
        style={style.link}
      />
      <FormattedMarkdownText id={`last_users_message.${activity}.type` as const} values={{ actor }} {...common} />
    </Text>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  text: { color: changeOpacity(colors.textHighlighted, 0.6), fontSize: 14, lineHeight: 20 },
  link: { color: changeOpacity(colors.stateInfo, 0.8) },
}));
