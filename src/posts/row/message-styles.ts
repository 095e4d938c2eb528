import type { Theme } from '@/entities/preferences/theme';
import { Typography } from '@/ui/styles/global-styles';
import { getMarkdownBlockStyles, getMarkdownTextStyles } from '@/ui/styles/markdown-styles';
import { makeStyleFromTheme } from '@/ui/theme/colors';

const message = { fontSize: 14, lineHeight: 20 } as const;

/** The same objects until the theme changes: a message whose styles are new is parsed anew. */
const getStyles = makeStyleFromTheme((theme: Theme) => {
  const { absoluteLight, layoutBottom, stateInfo, textHighlighted } = theme.colors;
  const blockStyles = getMarkdownBlockStyles(theme);
  const make = <M extends object, T extends object>(messageStyle: M, texts: T) => {
    const textStyles = { ...getMarkdownTextStyles(theme), ...texts };
    return {
      usual: { messageStyle, textStyles, blockStyles },
      system: { messageStyle: { ...messageStyle, opacity: 0.6 }, textStyles, blockStyles },
    };
  };
  return {
    // On the bubble of an own message the usual colour of links and mentions can hardly be read.
    own: make(
      { ...message, color: absoluteLight },
      { link: { color: absoluteLight, textDecorationLine: 'underline' as const }, mention: { color: absoluteLight } },
    ),
    others: make({ ...message, color: textHighlighted }, { mention: { color: stateInfo } }),
    card: make({ ...Typography.Mini, color: textHighlighted }, {}),
    // All comments look the same, whoever has written them.
    comment: make(
      { ...Typography.Mini, color: textHighlighted },
      { mention: { color: textHighlighted, backgroundColor: layoutBottom } },
    ),
  };
});

export type MessageLook = keyof ReturnType<typeof getStyles>;

/** How the words of a post look. */
export const getMessageStyles = (theme: Theme, look: MessageLook, isSystem: boolean) =>
  getStyles(theme)[look][isSystem ? 'system' : 'usual'];

export type MessageStyles = ReturnType<typeof getMessageStyles>;
