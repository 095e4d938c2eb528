import type { Theme } from '@/entities/preferences/theme';
import { getMarkdownTextStyles } from '@/ui/styles/markdown-styles';
import { makeStyleFromTheme } from '@/ui/theme/colors';

const message = { fontSize: 14, lineHeight: 20 } as const;

/** The same objects until the theme changes: a message whose styles are new is parsed anew. */
const getStyles = makeStyleFromTheme((theme: Theme) => {
  const { absoluteLight, stateInfo, textHighlighted } = theme.colors;
  const own = { ...message, color: absoluteLight };
  const others = { ...message, color: textHighlighted };
  const textStyles = getMarkdownTextStyles(theme);
  return {
    message: { own, others, ownSystem: { ...own, opacity: 0.6 }, othersSystem: { ...others, opacity: 0.6 } },
    // On the bubble of an own message the usual colour of links and mentions can hardly be read.
    ownTexts: {
      ...textStyles,
      link: { color: absoluteLight, textDecorationLine: 'underline' as const },
      mention: { color: absoluteLight },
    },
    otherTexts: { ...textStyles, mention: { color: stateInfo } },
  };
});

/** How the words of a post look. Those of an own post stand on a coloured bubble. */
export function getMessageStyles(theme: Theme, isOwnerPost: boolean, isSystem: boolean) {
  const styles = getStyles(theme);
  return {
    messageStyle: styles.message[`${isOwnerPost ? 'own' : 'others'}${isSystem ? 'System' : ''}`],
    textStyles: isOwnerPost ? styles.ownTexts : styles.otherTexts,
  };
}

export type MessageStyles = ReturnType<typeof getMessageStyles>;
