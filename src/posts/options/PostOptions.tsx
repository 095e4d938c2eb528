import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { shallowEqual, useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageDescriptor } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { insets } from '@/platform/device';
import { isOpen } from '@/platform/navigation';
import { QUICK_REACTIONS_HEIGHT, QuickReactions } from '@/posts/options/QuickReactions';
import { canReact, getShownOptions, type PostOption, type PostOptionsInputs } from '@/posts/options/shown-options';
import { usePostActions } from '@/posts/options/usePostActions';
import { getDimensions, isLandscape } from '@/shell/device/device';
import { dismissModal } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { SlideUpPanel, type SlideUpPanelHandle } from '@/ui/sheets/SlideUpPanel';
import { SlideUpPanelItem } from '@/ui/sheets/SlideUpPanelItem';
import { BOTTOM_MARGIN, getInitialPosition, OPTION_HEIGHT } from '@/ui/sheets/snap';

export type PostOptionsProps = PostOptionsInputs & { componentId: string };

const LABELS: Record<PostOption, { icon: string; text: MessageDescriptor }> = {
  reply: {
    icon: 'reply-corner-left-regular',
    text: { id: 'mobile.post_info.reply' },
  },
  mention: { icon: 'at-sign-regular', text: { id: 'mobile.post_info.mention', defaultMessage: 'Mention' } },
  directMessage: {
    icon: 'chat-bubble-circle-regular',
    text: { id: 'mobile.post_info.direct_message', defaultMessage: 'Direct Message' },
  },
  copy: { icon: 'copy-clone-regular', text: { id: 'mobile.post_info.copy', defaultMessage: 'Copy' } },
  copyLink: {
    icon: 'copy-clone-regular',
    text: { id: 'post_info.copy_media_link', defaultMessage: 'Copy Media Link' },
  },
  edit: { icon: 'pen-edit-regular', text: { id: 'post_info.edit' } },
  delete: { icon: 'trash-delete-2-regular', text: { id: 'post_info.del' } },
  block: {
    icon: 'stop-block-circle-regular',
    text: { id: 'mobile.post_info.block_user' },
  },
  unblock: {
    icon: 'stop-block-circle-regular',
    text: { id: 'mobile.post_info.unblock_user' },
  },
  markUnread: {
    icon: 'bell-notification-regular',
    text: { id: 'mobile.post_info.mark_unread' },
  },
  report: { icon: 'flag-report-regular', text: { id: 'mobile.post_info.report' } },
};

/** So long a sheet is gone before the next screen comes. */
const NEXT_SCREEN = 300;

/** The sheet with what can be done with one post. */
export function PostOptions({ componentId, ...inputs }: PostOptionsProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const landscape = useSelector(isLandscape);
  const { deviceHeight } = useSelector(getDimensions);
  const options = useSelector((state: StoreState) => getShownOptions(state, inputs), shallowEqual);
  const hasReactions = useSelector((state: StoreState) => canReact(state, inputs));
  const panel = useRef<SlideUpPanelHandle>(null);

  const close = (callback?: unknown) => {
    // Whatever came in its place stays open.
    if (isOpen(componentId)) void dismissModal();
    if (typeof callback === 'function') setTimeout(() => callback(), NEXT_SCREEN);
  };
  const closeWithAnimation = (callback?: () => void) => {
    if (panel.current) panel.current.closeWithAnimation(callback);
    else close(callback);
  };
  const { act, handleAddReaction, handleAddReactionToPost } = usePostActions(inputs, { close, closeWithAnimation });

  const isEmpty = options.length === 0;
  const closeNow = useRef(close);
  useEffect(() => {
    if (isEmpty) closeNow.current();
  }, [isEmpty]);
  if (isEmpty) return null;

  const contentHeight = (options.length + 1) * OPTION_HEIGHT + (hasReactions ? QUICK_REACTIONS_HEIGHT : 0);
  const top = deviceHeight - insets.top - insets.bottom - BOTTOM_MARGIN - contentHeight;
  return (
    <View style={{ flex: 1, marginBottom: insets.bottom }} testID="post-options">
      <SlideUpPanel
        // Its places are fixed when it is made.
        key={top}
        ref={panel}
        allowStayMiddle={false}
        marginFromTop={Math.max(top, 0)}
        initialPosition={getInitialPosition(deviceHeight, top)}
        onRequestClose={close}
        theme={theme}
      >
        {hasReactions && (
          <QuickReactions theme={theme} onEmojiPress={handleAddReactionToPost} onMorePress={handleAddReaction} />
        )}
        {options.map((option) => (
          <SlideUpPanelItem
            key={option}
            testID={`post-option-${option}`}
            icon={LABELS[option].icon}
            text={intl.formatMessage(LABELS[option].text)}
            destructive={option === 'delete'}
            isLandscape={landscape}
            theme={theme}
            onPress={act[option]}
          />
        ))}
      </SlideUpPanel>
    </View>
  );
}
