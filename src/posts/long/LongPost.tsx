import { useMemo, useRef } from 'react';
import { ScrollView, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getChannel } from '@/entities/channels/selectors';
import { getPost } from '@/entities/posts/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { FileAttachmentList } from '@/posts/files/FileAttachmentList';
import { getMessageStyles } from '@/posts/row/message-styles';
import { PostItem, type PostRowProps } from '@/posts/row/PostItem';
import type { StoreState } from '@/store/state';
import { ZoomCard, type ZoomCardHandle } from '@/ui/sheets/ZoomCard';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type LongPostProps = Pick<PostRowProps, 'onHashtagPress' | 'onPermalinkPress'> & {
  componentId: string;
  postId: string;
};

/** A message that is longer than the screen, on a card of its own, with its files below it. */
export function LongPost({ componentId: _, postId, ...presses }: LongPostProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const post = useSelector((state: StoreState) => getPost(state, postId));
  const channelName = useSelector((state: StoreState) => getChannel(state, post?.channel_id ?? '')?.display_name ?? '');
  const inThreadView = useSelector((state: StoreState) => state.entities.posts.selectedPostId !== '');
  const words = useMemo(() => post && { ...post, file_ids: undefined }, [post]);
  const card = useRef<ZoomCardHandle>(null);
  return (
    <ZoomCard
      ref={card}
      testID="long-post"
      title={intl.formatMessage({ id: 'mobile.long_post_title' }, { channelName })}
    >
      <ScrollView style={style.words}>
        <PostItem
          post={words}
          postId={postId}
          showLongPost
          onPress={() => inThreadView && card.current?.close()}
          {...presses}
        />
      </ScrollView>
      {post?.file_ids?.length ? (
        <View style={style.footer}>
          <ScrollView style={style.files} contentContainerStyle={style.filesWidth}>
            <FileAttachmentList
              post={post}
              place="row"
              theme={theme}
              styles={getMessageStyles(theme, 'others', false)}
            />
          </ScrollView>
        </View>
      ) : null}
    </ZoomCard>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  words: { backgroundColor: colors.layoutBottom, flex: 1 },
  footer: {
    borderTopColor: changeOpacity(colors.textHighlighted, 0.2),
    borderTopWidth: 1,
    paddingLeft: 16,
    paddingVertical: 10,
  },
  files: { maxHeight: 190 },
  // In a wide window a picture would show only its upper edge.
  filesWidth: { maxWidth: 290 },
}));
