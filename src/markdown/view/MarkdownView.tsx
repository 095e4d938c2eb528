import { memo, useMemo } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { createSelector } from 'reselect';
import type { ImageDimensions } from '@/client/records';
import { getAutolinkedUrlSchemes, getConfig } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { getCurrentUserMentionKeys } from '@/entities/users/selectors';
import { getDocument } from '@/markdown/view/documents';
import type { ChannelMentions } from '@/markdown/view/links/MarkdownChannelLink';
import { MarkdownRenderer } from '@/markdown/view/MarkdownRenderer';
import { makeNodeRenderers } from '@/markdown/view/node-renderers';
import type { BlockStyles, TextStyles } from '@/markdown/view/text-style';
import type { StoreState } from '@/store/state';

export interface MarkdownViewProps {
  value: string;
  baseTextStyle?: StyleProp<TextStyle>;
  textStyles?: TextStyles;
  blockStyles?: BlockStyles;
  /** Channels that the message names and the user may not have loaded, by name. */
  channelMentions?: ChannelMentions;
  /** Sizes of the message's pictures by their addresses, so that nothing moves when they arrive. */
  imagesMetadata?: Readonly<Record<string, ImageDimensions>>;
  isEdited?: boolean;
  isReplyPost?: boolean;
  /** In place of the search for the hashtag. */
  onHashtagPress?: (hashtag: string) => void;
  onPermalinkPress?: (postId: string, teamName: string) => void;
  /** What a press on the post does; a mention passes its presses on. */
  onPostPress?: () => void;
  disableHashtags?: boolean;
  disableAtMentions?: boolean;
  disableChannelLink?: boolean;
  /** The text was cut: "See more" stands behind it. */
  showSeeMoreButton?: boolean;
}

/** The setting is a text; 3 when the server has none. */
function getMinimumHashtagLength(state: StoreState): number {
  const length = Number.parseInt(getConfig(state).MinimumHashtagLength ?? '', 10);
  return Number.isNaN(length) ? 3 : length;
}

/** There is a view for each message of a list, so each asks the store but once. */
const getSettings = createSelector(
  [getTheme, getCurrentUserMentionKeys, getAutolinkedUrlSchemes, getMinimumHashtagLength],
  (theme, mentionKeys, autolinkedUrlSchemes, minimumHashtagLength) => ({
    theme,
    reading: { mentionKeys, autolinkedUrlSchemes, minimumHashtagLength },
  }),
);

/** A text as people write it in messages, with all that can be pressed in it. */
export const MarkdownView = memo(function MarkdownView(props: MarkdownViewProps) {
  const { value, isEdited, showSeeMoreButton } = props;
  const { theme, reading } = useSelector(getSettings);
  const ending = showSeeMoreButton ? 'see_more' : isEdited ? 'edited_indicator' : undefined;
  const document = useMemo(() => getDocument(value, reading, ending), [value, reading, ending]);
  const renderers = makeNodeRenderers(props, theme);
  return new MarkdownRenderer({ renderers, renderParagraphsInLists: true }).render(document);
});
