import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getPost } from '@/entities/posts/selectors';
import { getTeammateNameDisplaySetting, getTheme } from '@/entities/preferences/selectors';
import { displayUsername } from '@/entities/users/helpers';
import { getUser } from '@/entities/users/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { QuotedText } from '@/posts/row/QuotedText';
import { replyPostAction } from '@/shell/chat/post';
import type { StoreState } from '@/store/state';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { readingColumn } from '@/ui/layout/columns';
import { useBackPress } from '@/ui/screens/useBackPress';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

/** Names the post that the next message answers. */
export function ReplyBar({ screenId }: { screenId: string }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const style = getStyleSheet(useSelector(getTheme));
  const repliedPost = useSelector((state: StoreState) => getPost(state, state.views.post.replyPostAction ?? ''));
  const author = useSelector((state: StoreState) => getUser(state, repliedPost?.user_id ?? ''));
  const nameDisplay = useSelector(getTeammateNameDisplaySetting);
  const cancel = () => void dispatch(replyPostAction(null));
  useBackPress(screenId, repliedPost !== undefined, cancel);
  if (!repliedPost) return null;

  const commentedOnDisplayName = repliedPost.user_id ? displayUsername(author, nameDisplay) : '';
  return (
    <View style={style.bar}>
      <View style={style.line} />
      <View style={style.texts}>
        <Text numberOfLines={1} style={style.title}>
          Replying to<Text style={style.name}>{` ${commentedOnDisplayName}'s `}</Text>message:
        </Text>
        <QuotedText post={repliedPost} style={style.message} />
      </View>
      <Touchable
        testID="cancel-reply"
        accessibilityLabel={intl.formatMessage({ id: 'close' })}
        onPress={cancel}
        style={style.close}
      >
        <AmbrellIcon name="chevron-right-regular" size={13} style={style.closeIcon} />
      </Touchable>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  bar: {
    ...readingColumn,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderTopWidth: 0.5,
    borderTopColor: colors.layoutBottom,
  },
  line: { width: 2, alignSelf: 'stretch', backgroundColor: colors.layoutBottom },
  texts: { flex: 1, paddingHorizontal: 8, opacity: 0.63 },
  title: { fontSize: 12, fontWeight: '500', color: colors.textMuted },
  name: { fontSize: 12, fontWeight: '700', color: colors.textHighlighted },
  message: { fontSize: 14, color: colors.textHighlighted },
  close: { width: 24, height: 24, alignItems: 'center', justifyContent: 'center' },
  closeIcon: { color: colors.textDisabled },
}));
