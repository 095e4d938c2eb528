import { useRef } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { BulletinPostList } from '@/board/list/BulletinPostList';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { usePreventDoubleTap } from '@/common/timing';
import { isArchivedChannel } from '@/entities/channels/helpers';
import { getChannel } from '@/entities/channels/selectors';
import { getPost } from '@/entities/posts/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { PostList } from '@/posts/list/PostList';
import { PERMALINK } from '@/posts/post-sheets';
import { useFocusedPost } from '@/search/posts/useFocusedPost';
import { dismissModal } from '@/shell/navigation/navigation';
import { openChannel } from '@/shell/open-channel';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { AppIcon } from '@/ui/icons/AppIcon';
import { Loading } from '@/ui/placeholders/Loading';
import { PostListRetry } from '@/ui/placeholders/PostListRetry';
import { ZoomCard, type ZoomCardHandle } from '@/ui/sheets/ZoomCard';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type PermalinkProps = {
  componentId: string;
  /** Opened by a link, which may lead to what the user must not see; otherwise by a list that shows the post. */
  isPermalink?: boolean;
  onClose?: () => void;
};

const ignore = () => {};

/** One post among its neighbours, over the screen from which it was opened. */
export function Permalink({ isPermalink = true, onClose }: PermalinkProps) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const focused = useFocusedPost();
  const { channel, status } = focused;
  const channelName = useSelector((state: StoreState) => getChannel(state, channel?.id ?? '')?.display_name ?? '');
  const card = useRef<ZoomCardHandle>(null);
  const isRefused = status === 'refused' && isPermalink;

  const jumpToChannel = usePreventDoubleTap(async () => {
    await card.current?.growOut();
    await dismissModal();
    onClose?.();
    if (channel) await dispatch(openChannel(channel.id));
  });

  return (
    <ZoomCard
      ref={card}
      testID="permalink"
      title={isRefused ? intl.formatMessage({ id: 'mobile.search.no_results' }) : channelName}
      icon={
        channel && isArchivedChannel(channel) ? (
          <>
            <AppIcon type="fontawesome" name="archive" size={16} style={style.archived} />{' '}
          </>
        ) : null
      }
      onClosed={onClose}
    >
      <View style={style.content}>
        {isRefused ? (
          <View style={style.refusal}>
            <FormattedText id="permalink.error.access" style={style.refusalText} />
          </View>
        ) : status === 'loading' ? (
          <Loading color={theme.colors.textHighlighted} />
        ) : status === 'shown' ? (
          <Posts {...focused} />
        ) : (
          <PostListRetry retry={focused.retry} theme={theme} />
        )}
      </View>
      {status === 'shown' && (
        <Touchable testID="permalink-jump" onPress={jumpToChannel} style={style.jump}>
          <FormattedText id="mobile.search.jump" style={style.jumpText} />
        </Touchable>
      )}
    </ZoomCard>
  );
}

function Posts({ focusedPostId, channel, postIds }: ReturnType<typeof useFocusedPost>) {
  const rootId = useSelector((state: StoreState) => getPost(state, focusedPostId)?.root_id);
  if (channel?.type !== General.BB_CHANNEL) {
    return (
      <PostList
        postIds={postIds}
        highlightPostId={focusedPostId}
        highlightPinnedOrFlagged={false}
        location={PERMALINK}
        renderReplies
        onHashtagPress={ignore}
        onPermalinkPress={ignore}
      />
    );
  }
  // A board has no cards for comments, so that theirs is the one of the bulletin.
  const cardId = rootId || focusedPostId;
  const ids = [...new Set(postIds.map((id) => (id === focusedPostId ? cardId : id)))];
  return (
    <BulletinPostList
      postIds={ids}
      initialIndex={ids.indexOf(cardId)}
      onHashtagPress={ignore}
      onPermalinkPress={ignore}
    />
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  content: { backgroundColor: colors.layoutBottom, flex: 1 },
  archived: { color: colors.textHighlighted },
  refusal: { alignItems: 'center', flex: 1, justifyContent: 'center', padding: 24 },
  refusalText: { color: changeOpacity(colors.textHighlighted, 0.4), fontSize: 15, textAlign: 'center' },
  jump: { alignItems: 'center', backgroundColor: colors.secondaryMain, height: 43, justifyContent: 'center' },
  jumpText: { color: colors.absoluteLight, fontSize: 15, fontWeight: '500' },
}));
