import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import type { PostRecord } from '@/client/records';
import { getTeammateNameDisplaySetting, getTheme } from '@/entities/preferences/selectors';
import { displayUsername } from '@/entities/users/helpers';
import { getUser } from '@/entities/users/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { QuotedText } from '@/posts/row/QuotedText';
import type { StoreState } from '@/store/state';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type CommentedOnPreviewProps = {
  commentedOnPost: PostRecord;
  isOwnerPost?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** Quotes the post that a reply answers. */
export function CommentedOnPreview({ commentedOnPost, isOwnerPost = false, style: ownStyle }: CommentedOnPreviewProps) {
  const { user_id } = commentedOnPost;
  const intl = useIntl();
  const style = getStyleSheet(useSelector(getTheme));
  const nameDisplay = useSelector(getTeammateNameDisplaySetting);
  const author = useSelector((state: StoreState) => getUser(state, user_id));
  const someone = intl.formatMessage({ id: 'channel_loader.someone' });
  const name = author ? displayUsername(author, nameDisplay) : someone;
  return (
    <View style={[style.container, ownStyle]}>
      <View style={[style.bar, isOwnerPost && style.ownBar]} />
      <View style={style.texts}>
        <Text numberOfLines={1} style={[style.name, isOwnerPost && style.ownText]}>
          {user_id ? name : ''}
        </Text>
        <QuotedText post={commentedOnPost} style={[style.message, isOwnerPost && style.ownText]} />
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  container: { flexDirection: 'row', marginBottom: 8 },
  bar: { backgroundColor: colors.layoutBottom, marginRight: 8, opacity: 0.63, width: 2 },
  ownBar: { backgroundColor: colors.absoluteLight },
  texts: { flexShrink: 1 },
  name: { color: colors.textHighlighted, fontSize: 12, fontWeight: '700', opacity: 0.63 },
  message: { color: colors.textMuted, fontSize: 12, opacity: 0.63 },
  ownText: { color: colors.absoluteLight },
}));
