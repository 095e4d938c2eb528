import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { PostTypes } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { getCustomEmojisByName } from '@/entities/emoji/selectors';
import { isSystemMessage } from '@/entities/posts/helpers';
import { getTheme } from '@/entities/preferences/selectors';
import { MarkdownEmoji } from '@/markdown/view/MarkdownEmoji';
import { MarkdownView } from '@/markdown/view/MarkdownView';
import { CombinedSystemMessage } from '@/posts/notices/CombinedSystemMessage';
import { PostAddChannelMember } from '@/posts/notices/PostAddChannelMember';
import { describeContents } from '@/posts/row/contents';
import { hasEmojisOnly } from '@/posts/row/emoji-only';
import { getMessageStyles, type MessageLook } from '@/posts/row/message-styles';
import { readAddMemberPrompt, readChannelMentions, readUserActivity } from '@/posts/row/post-props';
import type { StoreState } from '@/store/state';
import { StickerImage } from '@/ui/images/StickerImage';
import { getMarkdownBlockStyles } from '@/ui/styles/markdown-styles';

export type PostTextProps = {
  post: PostRecord;
  look: MessageLook;
  /** The server asks whether to add the people whom a message has named. */
  isAddMemberPrompt: boolean;
  isEdited: boolean;
  isLongPost: boolean;
  isReplyPost?: boolean;
  /** On its way, or failed. */
  isUnsent: boolean;
  onLayout: (event: LayoutChangeEvent) => void;
  onHashtagPress?: (hashtag: string) => void;
  onPermalinkPress?: (postId: string, teamName: string) => void;
  onPress?: () => void;
};

/** The words of a post, in the form that fits them. */
export function PostText(props: PostTextProps) {
  const { post, look, onPress } = props;
  const theme = useSelector(getTheme);
  const customEmojis = useSelector(getCustomEmojisByName);
  const { messageStyle, textStyles } = getMessageStyles(theme, look, isSystemMessage(post));
  const { message, type } = post;

  if (props.isAddMemberPrompt) {
    const prompt = readAddMemberPrompt(post.props);
    return (
      <PostAddChannelMember {...prompt} baseTextStyle={messageStyle} textStyles={textStyles} onPostPress={onPress} />
    );
  }
  if (type === PostTypes.COMBINED_USER_ACTIVITY) {
    const activity = readUserActivity(post);
    return activity && <CombinedSystemMessage {...activity} textStyles={textStyles} />;
  }
  if (type === PostTypes.STICKER_POST) {
    const { stickerId } = post.props;
    return typeof stickerId === 'string' && stickerId ? <StickerImage id={stickerId} size={STICKER} /> : null;
  }

  const { isEmojiOnly, shouldRenderJumboEmoji } = hasEmojisOnly(message, customEmojis);
  if (isEmojiOnly) {
    return (
      <MarkdownEmoji
        baseTextStyle={messageStyle}
        isEdited={props.isEdited}
        shouldRenderJumboEmoji={shouldRenderJumboEmoji}
        value={message}
      />
    );
  }
  return message ? <Words {...props} value={message} /> : <Contents {...props} />;
}

/** Stands in for files and attachments of a post without words, as long as they are not drawn themselves. */
function Contents(props: PostTextProps) {
  const text = useSelector((state: StoreState) => describeContents(state, props.post));
  return text ? <Words {...props} value={text} /> : null;
}

function Words(props: PostTextProps & { value: string }) {
  const { post, look } = props;
  const theme = useSelector(getTheme);
  const { messageStyle, textStyles } = getMessageStyles(theme, look, isSystemMessage(post));
  return (
    <View
      onLayout={props.onLayout}
      removeClippedSubviews={props.isLongPost}
      style={[props.isReplyPost && styles.reply, props.isUnsent && styles.unsent]}
    >
      <MarkdownView
        baseTextStyle={messageStyle}
        blockStyles={getMarkdownBlockStyles(theme)}
        textStyles={textStyles}
        channelMentions={readChannelMentions(post.props)}
        imagesMetadata={post.metadata?.images}
        isEdited={props.isEdited}
        isReplyPost={props.isReplyPost}
        onHashtagPress={props.onHashtagPress}
        onPermalinkPress={props.onPermalinkPress}
        onPostPress={props.onPress}
        value={props.value}
      />
    </View>
  );
}

const STICKER = 128;

const styles = StyleSheet.create({ reply: { paddingRight: 10 }, unsent: { opacity: 0.5 } });
