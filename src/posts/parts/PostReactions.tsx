import { useCallback, useEffect, useMemo, useRef } from 'react';
import { View } from 'react-native';
import { shallowEqual, useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { usePreventDoubleTap } from '@/common/timing';
import { getCurrentUserId } from '@/entities/base';
import { getReactionsForPost } from '@/entities/posts/actions';
import { getPost, getReactionsForPosts } from '@/entities/posts/selectors';
import type { Theme } from '@/entities/preferences/theme';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import { arrowKeys } from '@/platform/touch/arrow-keys';
import { getReactionsByName } from '@/posts/reactions/grouping';
import { ADD_REACTION, openReactionPicker } from '@/posts/reactions/open-picker';
import { ReactionChip } from '@/posts/reactions/ReactionChip';
import { getReactionRights } from '@/posts/reactions/rights';
import { setReaction } from '@/shell/chat/emoji';
import { showModalOverCurrentContext } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type PostReactionsProps = {
  postId: string;
  /** The row ends at the right, under the own message. */
  isOwnerPost?: boolean;
  /** The end at which more can be added. */
  position?: 'left' | 'right';
  theme: Theme;
};

/** What is pressed so soon after a tap belongs to it, and opens nothing. */
const TAP_TIME = 300;

/** How people have answered a post with emoji. A tap joins them or takes that back, a long press tells who they are. */
export function PostReactions({ postId, isOwnerPost = false, position = 'right', theme }: PostReactionsProps) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const style = getStyleSheet(theme);
  const userId = useSelector(getCurrentUserId);
  const reactions = useSelector((state: StoreState) => getReactionsForPosts(state)[postId]);
  const rights = useSelector((state: StoreState) => getReactionRights(state, getPost(state, postId)), shallowEqual);
  const { canAddReaction, canRemoveReaction, canAddMoreReactions } = rights;
  const groups = useMemo(() => [...getReactionsByName(reactions)], [reactions]);

  const isMissing = !reactions;
  useEffect(() => {
    if (isMissing) void dispatch(getReactionsForPost(postId));
  }, [dispatch, isMissing, postId]);

  const wasTapped = useRef(false);
  const handleReactionPress = useCallback(
    (emojiName: string, highlight: boolean) => {
      wasTapped.current = true;
      setTimeout(() => {
        wasTapped.current = false;
      }, TAP_TIME);
      if (highlight ? canRemoveReaction : canAddReaction) void dispatch(setReaction(postId, emojiName, !highlight));
    },
    [dispatch, postId, canAddReaction, canRemoveReaction],
  );
  const showReactionList = useCallback(() => {
    if (wasTapped.current) return;
    dismiss();
    void showModalOverCurrentContext('ReactionList', { postId });
  }, [postId]);
  const handleAddReaction = usePreventDoubleTap(() => {
    // The button may just have come to where an emoji was taken back.
    if (wasTapped.current) return;
    openReactionPicker(intl, theme, (emojiName) => void dispatch(setReaction(postId, emojiName, true)));
  });

  // They move no message when they come.
  if (!reactions) return <View style={style.place} />;
  const addButton = canAddMoreReactions && (
    <Touchable
      testID="add-reaction"
      accessibilityLabel={intl.formatMessage({ id: 'mobile.post_info.add_reaction' })}
      onPress={handleAddReaction}
      style={style.addButton}
    >
      <AmbrellIcon name={ADD_REACTION} size={17} color={theme.colors.textDisabled} />
    </Touchable>
  );
  return (
    <View
      {...arrowKeys}
      // A click beside them leaves the focus to the message.
      tabIndex={undefined}
      testID="reactions"
      style={[style.row, isOwnerPost && style.ownRow]}
    >
      {position === 'left' && addButton}
      {groups.map(([emojiName, given]) => (
        <ReactionChip
          key={emojiName}
          emojiName={emojiName}
          count={given.length}
          highlight={given.some(({ user_id }) => user_id === userId)}
          theme={theme}
          onPress={handleReactionPress}
          onLongPress={showReactionList}
        />
      ))}
      {position === 'right' && addButton}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { alignContent: 'flex-start', flexDirection: 'row', flexWrap: 'wrap' },
  ownRow: { justifyContent: 'flex-end' },
  place: { height: 40 },
  addButton: {
    alignItems: 'center',
    backgroundColor: colors.layoutTop,
    borderRadius: 2,
    height: 32,
    justifyContent: 'center',
    marginBottom: 8,
    marginRight: 8,
    paddingHorizontal: 8,
  },
}));
