import { memo, useMemo } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import type { Theme } from '@/entities/preferences/theme';
import type { MessageId, MessageValues } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { Parser } from '@/markdown/parser/parser';
import { AtMention } from '@/markdown/view/AtMention';
import { MarkdownLink } from '@/markdown/view/links/MarkdownLink';
import { MarkdownRenderer } from '@/markdown/view/MarkdownRenderer';
import { computeTextStyle, type TextStyles } from '@/markdown/view/text-style';
import { Text } from '@/platform/text';
import { getMarkdownTextStyles } from '@/ui/styles/markdown-styles';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

export interface FormattedMarkdownTextProps {
  id: MessageId;
  defaultMessage?: string;
  /** Read as markdown, like the message around them. */
  values?: MessageValues;
  theme: Theme;
  style?: StyleProp<TextStyle>;
  /** Around a mention. */
  baseTextStyle?: StyleProp<TextStyle>;
  /** Its "mention" is for mentions. */
  textStyles?: TextStyles;
  onPostPress?: () => void;
}

const lineFeed = () => <Text>{'\n'}</Text>;

/** A text of the app that has bold words, links or mentions. */
export const FormattedMarkdownText = memo(function FormattedMarkdownText(props: FormattedMarkdownTextProps) {
  const { id, defaultMessage, values, theme, baseTextStyle, textStyles, onPostPress } = props;
  const message = useIntl().formatMessage({ id, defaultMessage }, values);
  const document = useMemo(() => new Parser().parse(message), [message]);

  const { base } = getStyleSheet(theme);
  const markdownStyles = getMarkdownTextStyles(theme);
  const text = ({ literal, context }: { literal: string; context: readonly string[] }) => (
    <Text style={computeTextStyle(props.style ?? base, context, markdownStyles)}>{literal}</Text>
  );

  const renderer = new MarkdownRenderer({
    renderers: {
      text,
      htmlInline: text,
      htmlBlock: text,
      code: ({ literal, context }) => (
        <Text style={computeTextStyle([base, markdownStyles.code], context, markdownStyles)}>{literal}</Text>
      ),
      link: ({ href, children }) => <MarkdownLink href={href.replace(/^!/, '')}>{children}</MarkdownLink>,
      hardBreak: lineFeed,
      softBreak: lineFeed,
      paragraph: ({ children }) => <Text>{children}</Text>,
      atMention: ({ mentionName, context }) => (
        <AtMention
          mentionName={mentionName}
          mentionStyle={textStyles?.mention}
          textStyle={computeTextStyle(baseTextStyle, context, markdownStyles)}
          onPostPress={onPostPress}
        />
      ),
    },
    renderParagraphsInLists: true,
  });
  return renderer.render(document);
});

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  base: { color: changeOpacity(colors.textHighlighted, 0.8), fontSize: 15, lineHeight: 22 },
}));
