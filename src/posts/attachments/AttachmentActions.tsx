import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { usePreventDoubleTap } from '@/common/timing';
import { doPostActionWithCookie } from '@/entities/posts/actions';
import type { Theme } from '@/entities/preferences/theme';
import { Text } from '@/platform/text';
import { splitLabel } from '@/posts/attachments/label';
import type { AttachmentActionRecord } from '@/posts/attachments/read';
import { selectAttachmentMenuAction } from '@/shell/chat/post';
import { notePlace } from '@/shell/navigation/place';
import { tellRefusal } from '@/shell/tell-refusal';
import type { MenuOption, StoreState } from '@/store/state';
import { EmojiView } from '@/ui/emoji/EmojiView';
import { AutocompleteSelector } from '@/ui/forms/AutocompleteSelector';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type ListProps = { actions: readonly AttachmentActionRecord[]; postId: string; theme: Theme };

/** The buttons and menus of an attachment. What they lead to comes as a message, a change of this one or a dialog. */
export function AttachmentActionList({ actions, postId, theme }: ListProps) {
  return actions.map((action) =>
    action.type === 'select' ? (
      <AttachmentActionMenu key={action.id} action={action} postId={postId} />
    ) : (
      <AttachmentActionButton key={action.id} action={action} postId={postId} theme={theme} />
    ),
  );
}

type ActionProps = { action: AttachmentActionRecord; postId: string };

function AttachmentActionMenu({ action, postId }: ActionProps) {
  const { id, name, data_source: dataSource, options, default_option, disabled } = action;
  const dispatch = useDispatch<Dispatch>();
  const select = async ({ text, value }: MenuOption) => {
    const { error } = await dispatch(selectAttachmentMenuAction(postId, id, text, value));
    if (error) dispatch(tellRefusal(error));
  };
  const chosen = useSelector((state: StoreState) => state.views.post.submittedMenuActions[postId]?.[id]);
  return (
    <AutocompleteSelector
      placeholder={name}
      dataSource={dataSource}
      options={options}
      selected={chosen ?? options?.find(({ value }) => value === default_option)}
      onSelected={(option) => void select(option)}
      disabled={disabled}
    />
  );
}

/** A press may start something that takes a while, and nothing tells so. */
const PRESS_INTERVAL = 4000;

function AttachmentActionButton({ action, postId, theme }: ActionProps & { theme: Theme }) {
  const { id, name, cookie, disabled } = action;
  const dispatch = useDispatch<Dispatch>();
  const style = getStyleSheet(theme);
  const handleActionPress = usePreventDoubleTap(async () => {
    const { error } = await dispatch(doPostActionWithCookie(postId, id, cookie, '', notePlace().isLeft));
    if (error) dispatch(tellRefusal(error));
  }, PRESS_INTERVAL);
  return (
    <Touchable
      testID={`attachment-action-${id}`}
      accessibilityLabel={name}
      disabled={disabled}
      onPress={handleActionPress}
      style={[style.button, disabled && style.disabled]}
    >
      <ActionButtonLabel message={name} style={style.label} />
    </Touchable>
  );
}

function ActionButtonLabel({ message, style }: { message: string; style: object }) {
  return (
    <View style={{ alignItems: 'flex-start', flexDirection: 'row', flexWrap: 'wrap' }}>
      {splitLabel(message).map((piece, index) =>
        typeof piece === 'string' ? (
          <Text key={index} style={style}>
            {piece}
          </Text>
        ) : (
          <EmojiView key={index} emojiName={piece.name} literal={piece.literal} textStyle={style} isBlock />
        ),
      )}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  button: {
    alignItems: 'center',
    alignSelf: 'flex-start',
    backgroundColor: colors.secondaryMain,
    borderRadius: 4,
    justifyContent: 'center',
    marginTop: 10,
    minHeight: 32,
    paddingHorizontal: 10,
  },
  disabled: { backgroundColor: changeOpacity(colors.secondaryMain, 0.3) },
  label: { color: colors.absoluteLight, fontSize: 12, fontWeight: '500', lineHeight: 13 },
}));
