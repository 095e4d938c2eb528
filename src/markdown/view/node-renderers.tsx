import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import type { Theme } from '@/entities/preferences/theme';
import { AtMention } from '@/markdown/view/AtMention';
import { MarkdownBlockQuote } from '@/markdown/view/blocks/MarkdownBlockQuote';
import { MarkdownCodeBlock } from '@/markdown/view/blocks/MarkdownCodeBlock';
import { MarkdownImage } from '@/markdown/view/blocks/MarkdownImage';
import { MarkdownList, MarkdownListItem } from '@/markdown/view/blocks/MarkdownList';
import { MarkdownTable, MarkdownTableCell, MarkdownTableRow } from '@/markdown/view/blocks/MarkdownTable';
import { MarkdownTableImage } from '@/markdown/view/blocks/MarkdownTableImage';
import { EditedIndicator } from '@/markdown/view/EditedIndicator';
import { MarkdownChannelLink } from '@/markdown/view/links/MarkdownChannelLink';
import { MarkdownHashtag } from '@/markdown/view/links/MarkdownHashtag';
import { MarkdownLink } from '@/markdown/view/links/MarkdownLink';
import { MarkdownRenderer, type Renderers } from '@/markdown/view/MarkdownRenderer';
import type { MarkdownViewProps } from '@/markdown/view/MarkdownView';
import { computeTextStyle, type TextStyles } from '@/markdown/view/text-style';
import { Text } from '@/platform/text';
import { EmojiView } from '@/ui/emoji/EmojiView';
import { FormattedText } from '@/ui/FormattedText';
import { getMarkdownTextStyles } from '@/ui/styles/markdown-styles';

const { forwardChildren } = MarkdownRenderer;

const lineFeed = () => <Text>{'\n'}</Text>;

/** A table lies on the colour of the page, whatever the message around it lies on. Its cells bring the colour of text. */
function getStylesInTable(baseTextStyle: StyleProp<TextStyle>, theme: Theme) {
  const { color: _, ...base } = StyleSheet.flatten(baseTextStyle) ?? {};
  return { base, textStyles: getMarkdownTextStyles(theme) };
}

/** One function for each kind of node, for the props that the view has now. */
export function makeNodeRenderers(props: MarkdownViewProps, theme: Theme): Renderers {
  const { baseTextStyle, blockStyles = {} } = props;
  const own = { base: baseTextStyle, textStyles: props.textStyles ?? {} };

  const lookIn = (context: readonly string[]): { base: StyleProp<TextStyle>; textStyles: TextStyles } =>
    context.includes('table') ? getStylesInTable(baseTextStyle, theme) : own;
  const styleFor = (context: readonly string[]) => {
    const { base, textStyles } = lookIn(context);
    return computeTextStyle(base, context, textStyles);
  };

  // The description of a picture takes the look of the text that it becomes part of.
  const text = (literal: string, context: readonly string[]): ReactNode => (
    <Text style={context.includes('image') ? undefined : styleFor(context)}>{literal}</Text>
  );

  return {
    text: ({ literal, context }) => text(literal, context),
    emph: forwardChildren,
    strong: forwardChildren,
    del: forwardChildren,
    mention_highlight: forwardChildren,
    code: ({ literal, context }) => {
      const { base, textStyles } = lookIn(context);
      return <Text style={computeTextStyle([base, textStyles.code], context, textStyles)}>{literal}</Text>;
    },
    link: ({ href, children }) =>
      children.length === 0 ? null : (
        <MarkdownLink href={href} onPermalinkPress={props.onPermalinkPress}>
          {children}
        </MarkdownLink>
      ),
    image: ({ src, linkDestination, description, context, children }) => {
      // Within a description there is no room for another picture, only for its words.
      if (context.includes('image') || (context.length > 0 && children.length === 0)) return children;
      // Lifted pictures have nothing around them; the others stand in a text, of a table for the most part.
      if (context.length > 0) {
        return (
          <MarkdownTableImage source={src} textStyle={[styleFor(context), lookIn(context).textStyles.link]}>
            {children}
          </MarkdownTableImage>
        );
      }
      return (
        <MarkdownImage
          source={src}
          description={description}
          linkDestination={linkDestination}
          imagesMetadata={props.imagesMetadata}
          isReplyPost={props.isReplyPost}
          errorTextStyle={[baseTextStyle, own.textStyles.error]}
        >
          {children}
        </MarkdownImage>
      );
    },
    atMention: ({ mentionName, context }) =>
      props.disableAtMentions ? (
        text(`@${mentionName}`, context)
      ) : (
        <AtMention
          mentionName={mentionName}
          mentionStyle={lookIn(context).textStyles.mention}
          textStyle={styleFor(context)}
          onPostPress={props.onPostPress}
        />
      ),
    channelLink: ({ channelName, context }) =>
      props.disableChannelLink ? (
        text(`~${channelName}`, context)
      ) : (
        <MarkdownChannelLink
          channelName={channelName}
          channelMentions={props.channelMentions}
          linkStyle={lookIn(context).textStyles.link}
          textStyle={styleFor(context)}
        />
      ),
    emoji: ({ emojiName, literal, context }) => (
      <EmojiView emojiName={emojiName} literal={literal} textStyle={styleFor(context)} />
    ),
    hashtag: ({ hashtag, context }) =>
      props.disableHashtags ? (
        text(`#${hashtag}`, context)
      ) : (
        <MarkdownHashtag
          hashtag={hashtag}
          linkStyle={lookIn(context).textStyles.link}
          onHashtagPress={props.onHashtagPress}
        />
      ),
    paragraph: ({ first, children }) =>
      children.length === 0 ? null : (
        <View style={[styles.block, !first && blockStyles.adjacentParagraph]}>
          <Text style={styles.run}>{children}</Text>
        </View>
      ),
    heading: ({ level, children }) => (
      <View style={[styles.block, blockStyles[`heading${level}`]]}>
        <Text accessibilityRole="header" style={[styles.run, blockStyles[`heading${level}Text`]]}>
          {children}
        </Text>
      </View>
    ),
    codeBlock: ({ literal, language }) => (
      <MarkdownCodeBlock
        content={literal.replace(/\n$/, '')}
        language={language}
        textStyle={own.textStyles.codeBlock}
      />
    ),
    blockQuote: ({ children, continue: isContinued }) => (
      <MarkdownBlockQuote iconStyle={blockStyles.quoteBlockIcon} continue={isContinued}>
        {children}
      </MarkdownBlockQuote>
    ),
    list: ({ type, start, children }) => (
      <MarkdownList ordered={type !== 'bullet'} start={start}>
        {children}
      </MarkdownList>
    ),
    item: ({ context, children, continue: isContinued, index = 1 }) => (
      <MarkdownListItem
        bulletStyle={baseTextStyle}
        level={context.filter((name) => name === 'list').length}
        continue={isContinued}
        index={index}
      >
        {children}
      </MarkdownListItem>
    ),
    hardBreak: lineFeed,
    softBreak: lineFeed,
    thematicBreak: () => <View style={blockStyles.horizontalRule} />,
    htmlInline: ({ literal, context }) => text(literal, context),
    htmlBlock: ({ literal, context }) => <View style={styles.block}>{text(literal, context)}</View>,
    table: ({ numColumns, children }) => <MarkdownTable numColumns={numColumns}>{children}</MarkdownTable>,
    table_row: ({ children }) => <MarkdownTableRow>{children}</MarkdownTableRow>,
    table_cell: ({ align, children }) => <MarkdownTableCell align={align}>{children}</MarkdownTableCell>,
    editedIndicator: ({ context }) => <EditedIndicator context={context} style={baseTextStyle} />,
    seeMore: () => (
      <Text style={baseTextStyle}>
        {'... '}
        <FormattedText id="mobile.bulletin.see.more" style={{ color: theme.colors.textDisabled }} />
      </Text>
    ),
  };
}

export const styles = StyleSheet.create({
  block: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start' },
  run: { maxWidth: '100%' },
});
