import type { StyleProp, TextStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { Posts } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { STICKERS } from '@/composer/stickers/StickerRow';
import { isUserBlocked } from '@/entities/preferences/helpers';
import { getMyPreferences } from '@/entities/preferences/selectors';
import { getCaption } from '@/markdown/view/blocks/preview-picture';
import { Text } from '@/platform/text';
import { isOnlyMediaLink, isPictureLink } from '@/posts/parts/embeds';
import { readAttachmentTexts } from '@/posts/row/post-props';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { StickerImage } from '@/ui/images/StickerImage';

/** The words of a post; else what it holds: the name of a GIF or of its files, or the texts of an integration. */
function getQuote({ entities }: StoreState, post: PostRecord): string {
  const text = post.message.trim();
  if (text) return isOnlyMediaLink(post) && isPictureLink(post, text) ? getCaption(text) : text;
  const { files, fileIdsByPostId } = entities.files;
  const names = (fileIdsByPostId[post.id] ?? []).flatMap((fileId) => files[fileId]?.name ?? []);
  return [...readAttachmentTexts(post.props), ...names].join('\n');
}

/** What an answer quotes of a post, in one line. It tells no more than the post itself does. */
export function QuotedText({ post, style }: { post: PostRecord; style: StyleProp<TextStyle> }) {
  const quote = useSelector((state: StoreState) => getQuote(state, post));
  const isBlocked = useSelector((state: StoreState) => isUserBlocked(post.user_id, getMyPreferences(state)));
  if (post.state === Posts.POST_DELETED) {
    return <FormattedText id="post_body.deleted" numberOfLines={1} style={style} />;
  }
  if (isBlocked) {
    return <FormattedText id="post_body.blocked" values={{ count: 1 }} numberOfLines={1} style={style} />;
  }
  const { stickerId } = post.props ?? {};
  if (typeof stickerId === 'string' && stickerId) return <StickerImage id={stickerId} size={20} label={STICKERS} />;
  return (
    <Text numberOfLines={1} style={style}>
      {quote}
    </Text>
  );
}
