import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch, ThunkResult } from '@/client/actions/types';
import { EventEmitter } from '@/common/events';
import { getCurrentUserId } from '@/entities/base';
import { deletePost, removePost, setUnreadPost } from '@/entities/posts/actions';
import { getTheme } from '@/entities/preferences/selectors';
import { getCurrentTeamUrl } from '@/entities/teams/selectors';
import { blockUser, unBlockUser } from '@/entities/users/actions';
import { getErrorText } from '@/i18n/errors';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { copyText } from '@/platform/sharing';
import type { PostOption, PostOptionsInputs } from '@/posts/options/shown-options';
import { openReactionPicker } from '@/posts/reactions/open-picker';
import { addReaction } from '@/shell/chat/emoji';
import { getCloseButton } from '@/shell/navigation/close-button';
import { showModal } from '@/shell/navigation/navigation';
import { openConversation } from '@/shell/open-channel';
import { tellRefusal } from '@/shell/tell-refusal';
import type { StoreState } from '@/store/state';

type Sheet = {
  /** Closes at once; `next` runs when the sheet has gone. */
  close(next?: () => void): void;
  closeWithAnimation(next?: () => void): void;
};

/** What each option does. The sheet closes, and whatever is refused later is told where the user is by then. */
export function usePostActions({ post, handleReplyPost, handleMention }: PostOptionsInputs, sheet: Sheet) {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const { close, closeWithAnimation } = sheet;

  const tell = async (result: Promise<ThunkResult>) => {
    const { error } = await result;
    if (error) dispatch(tellRefusal(error));
  };
  /** Acts on what is shown behind the sheet while that slides out. */
  const inPlace = (task: () => Promise<ThunkResult> | undefined) => () => {
    closeWithAnimation();
    requestAnimationFrame(() => {
      const result = task();
      if (result) void tell(result);
    });
  };
  const copy = (getText: () => string) => async () => {
    try {
      await copyText(getText());
      closeWithAnimation();
    } catch (error) {
      alert('', getErrorText(intl, error instanceof Error ? error : null));
    }
  };

  const editPost = async () => {
    const title = intl.formatMessage({ id: 'mobile.edit_post.title' });
    await showModal('EditPost', title, { post, closeButton: await getCloseButton(theme) });
  };
  const reportPost = async () => {
    const title = intl.formatMessage({ id: 'mobile.post.report' });
    await showModal('ReportPost', title, { post, closeButton: await getCloseButton(theme) });
  };
  const removeHere = () => {
    void tell(dispatch(deletePost(post)));
    dispatch(removePost(post));
  };
  const confirmDeletion = () => {
    const text = intl.formatMessage;
    alert(text({ id: 'mobile.post.delete_title' }), text({ id: 'mobile.post.delete_question' }), [
      { text: text({ id: 'mobile.post.cancel' }), style: 'cancel' },
      {
        text: text({ id: 'post_info.del' }),
        style: 'destructive',
        onPress: () => closeWithAnimation(removeHere),
      },
    ]);
  };

  const act: Record<PostOption, () => void> = {
    reply: () => {
      closeWithAnimation(() => EventEmitter.emit('answer_begun'));
      handleReplyPost?.(post.id);
    },
    mention: inPlace(() => {
      handleMention?.();
      return undefined;
    }),
    directMessage: inPlace(() => {
      void dispatch(openConversation([post.user_id]));
      return undefined;
    }),
    copy: copy(() => post.message),
    copyLink: copy(() => `${getCurrentTeamUrl(store.getState())}/pl/${post.id}`),
    edit: () => close(() => void editPost()),
    delete: confirmDeletion,
    block: inPlace(() => dispatch(blockUser(post.user_id))),
    unblock: inPlace(() => dispatch(unBlockUser(post.user_id))),
    markUnread: inPlace(() => dispatch(setUnreadPost(getCurrentUserId(store.getState()), post.id))),
    report: () => close(() => void reportPost()),
  };

  const react = (emojiName: string) => void dispatch(addReaction(post.id, emojiName));
  return {
    act,
    handleAddReactionToPost: (emojiName: string) => {
      closeWithAnimation();
      react(emojiName);
    },
    // The picker closes itself, and nothing else.
    handleAddReaction: () => close(() => void openReactionPicker(intl, theme, react)),
  };
}
