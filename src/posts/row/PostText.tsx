import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import { POST_TYPES } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { STICKERS } from '@/composer/stickers/StickerRow';
import { canManageChannelMembers, getAllChannels } from '@/entities/channels/selectors';
import { getCustomEmojisByName } from '@/entities/emoji/selectors';
import { isEdited, isPostEphemeral } from '@/entities/posts/helpers';
import { getStickers } from '@/entities/stickers/selectors';
import { MarkdownEmoji } from '@/markdown/view/MarkdownEmoji';
import { MarkdownView } from '@/markdown/view/MarkdownView';
import { CombinedSystemMessage } from '@/posts/notices/CombinedSystemMessage';
import { PostAddChannelMember } from '@/posts/notices/PostAddChannelMember';
import { hasEmojisOnly, mayHaveEmojisOnly } from '@/posts/row/emoji-only';
import type { MessageStyles } from '@/posts/row/message-styles';
import { readAddMemberPrompt, readChannelMentions, readUserActivity } from '@/posts/row/post-props';
import type { StoreState } from '@/store/state';
import { StickerImage } from '@/ui/images/StickerImage';

export type PostTextProps = {
  post: PostRecord;
  styles: MessageStyles;
  isLongPost?: boolean;
  isReplyPost?: boolean;
  /** On its way, or failed. */
  isUnsent: boolean;
  onLayout?: (event: LayoutChangeEvent) => void;
  onHashtagPress?: (hashtag: string) => void;
  onPermalinkPress?: (postId: string, teamName: string) => void;
  onPress?: () => void;
};

/** The words of a post, in the form that fits them. */
export function PostText(props: PostTextProps) {
  const { post, styles } = props;
  const { message, type } = post;
  if (type === POST_TYPES.COMBINED_USER_ACTIVITY) {
    const activity = readUserActivity(post);
    return activity && <CombinedSystemMessage {...activity} textStyles={styles.textStyles} />;
  }
  if (type === POST_TYPES.STICKER_POST) {
    const { stickerId } = post.props;
    return typeof stickerId === 'string' && stickerId ? <Sticker id={stickerId} /> : null;
  }
  if (post.props?.add_channel_member && isPostEphemeral(post)) return <AddMemberPrompt {...props} />;
  if (!message) return null;
  return mayHaveEmojisOnly(message) ? <EmojisOrWords {...props} /> : <Words {...props} />;
}

/** It is called by its pack, as far as that is known. */
function Sticker({ id }: { id: string }) {
  const packName = useSelector((state: StoreState) => getStickers(state)[id]?.pack_name);
  return <StickerImage id={id} size={STICKER} label={packName || STICKERS} />;
}

/** Whoever may add the people that a message has named is asked whether to do so. The others are only told. */
function AddMemberPrompt(props: PostTextProps) {
  const { post, styles } = props;
  const mayAdd = useSelector((state: StoreState) => {
    const channelType = getAllChannels(state)[post.channel_id]?.type;
    const isOpenOrPrivate = channelType === General.OPEN_CHANNEL || channelType === General.PRIVATE_CHANNEL;
    return isOpenOrPrivate && canManageChannelMembers(state);
  });
  if (!mayAdd) return post.message ? <Words {...props} /> : null;
  return (
    <PostAddChannelMember
      {...readAddMemberPrompt(post.props)}
      baseTextStyle={styles.messageStyle}
      textStyles={styles.textStyles}
      onPostPress={props.onPress}
    />
  );
}

function EmojisOrWords(props: PostTextProps) {
  const { post, styles } = props;
  const customEmojis = useSelector(getCustomEmojisByName);
  const { isEmojiOnly, shouldRenderJumboEmoji } = hasEmojisOnly(post.message, customEmojis);
  if (!isEmojiOnly) return <Words {...props} />;
  return (
    <MarkdownEmoji
      baseTextStyle={styles.messageStyle}
      isEdited={isEdited(post)}
      shouldRenderJumboEmoji={shouldRenderJumboEmoji}
      value={post.message}
    />
  );
}

function Words(props: PostTextProps) {
  const { post, styles } = props;
  return (
    <View
      onLayout={props.onLayout}
      removeClippedSubviews={props.isLongPost}
      style={[props.isReplyPost && layout.reply, props.isUnsent && layout.unsent]}
    >
      <MarkdownView
        baseTextStyle={styles.messageStyle}
        blockStyles={styles.blockStyles}
        textStyles={styles.textStyles}
        channelMentions={readChannelMentions(post.props)}
        imagesMetadata={post.metadata?.images}
        isEdited={isEdited(post)}
        isReplyPost={props.isReplyPost}
        onHashtagPress={props.onHashtagPress}
        onPermalinkPress={props.onPermalinkPress}
        onPostPress={props.onPress}
        value={post.message}
      />
    </View>
  );
}

const STICKER = 128;

const layout = StyleSheet.create({ reply: { paddingRight: 10 }, unsent: { opacity: 0.5 } });
