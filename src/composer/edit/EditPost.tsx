import { useEffect, useRef, useState } from 'react';
import { type TextInput, useWindowDimensions, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import type { PostRecord } from '@/client/records';
import type { ActionError } from '@/common/errors';
import { useOneTask } from '@/common/useOneTask';
import { useSteady } from '@/common/useSteady';
import { handleCommentDraftChanged } from '@/composer/draft-actions';
import { Autocomplete } from '@/composer/suggestions/Autocomplete';
import { AUTOCOMPLETE_MAX_HEIGHT } from '@/composer/suggestions/height';
import { editPost } from '@/entities/posts/actions';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import type { IconImage } from '@/platform/icons/types';
import { KeyboardBar } from '@/platform/keyboard';
import { findCursor, useCursor } from '@/platform/keyboard/useCursor';
import { getEditKey } from '@/shell/chat/drafts';
import { getThreadDraft } from '@/shell/chat/selectors';
import type { StoreState } from '@/store/state';
import { ErrorText } from '@/ui/forms/ErrorText';
import { TextInputWithLocalizedPlaceholder } from '@/ui/forms/TextInputWithLocalizedPlaceholder';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { Loading } from '@/ui/placeholders/Loading';
import { useCloseButton } from '@/ui/screens/useCloseButton';
import { useFormEnd } from '@/ui/screens/useFormEnd';
import { useKeepChanges } from '@/ui/screens/useKeepChanges';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import {
  changeOpacity,
  getKeyboardAppearanceFromTheme,
  makeStyleSheetFromTheme,
  useNavigatorStyles,
} from '@/ui/theme/theme';

export type EditPostProps = { componentId: string; post: PostRecord; closeButton?: IconImage };

/** Changes the text of a message that has been sent. */
export function EditPost({ componentId, post, closeButton }: EditPostProps) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const { height } = useWindowDimensions();
  const store = useStore<StoreState>();
  const rootId = getEditKey(post);
  // A phone throws the page away while one looks something up elsewhere.
  const [message, setMessage] = useState(() => getThreadDraft(store.getState(), rootId).draft || post.message);
  const [cursorPosition, setCursorPosition] = useState(0);
  const [error, setError] = useState<ActionError | null>(null);
  const [editing, run] = useOneTask();
  const end = useFormEnd();
  const input = useRef<TextInput>(null);
  const cursor = useCursor(({ nativeEvent }) => setCursorPosition(nativeEvent.selection.end), message.length);
  const { textHighlighted } = theme.colors;

  const save = () =>
    run(async () => {
      setError(null);
      const result = await dispatch(editPost({ id: post.id, message }));
      end(result.error);
      if (!result.error) return;
      setError(result.error);
      cursor.moveTo(message.length);
    });

  useNavigatorStyles(componentId, theme);
  const isChanged = message !== post.message;
  useKeepChanges(componentId, isChanged);
  const keep = useSteady((draft: string) => dispatch(handleCommentDraftChanged({ channelId: '', rootId }, draft)));
  useEffect(() => void keep(isChanged ? message : ''), [keep, isChanged, message]);
  useEffect(() => () => void keep(''), [keep]);
  useTopBarButtons(componentId, {
    left: useCloseButton('close-edit-post', closeButton),
    right: {
      id: 'edit-post',
      text: intl.formatMessage({ id: 'edit_post.save' }),
      color: textHighlighted,
      // A message that had no text from the start, but files, may stay so.
      enabled: !editing && (message !== '' || post.message === ''),
      onPress: () => void save(),
    },
  });

  if (editing) {
    return (
      <View style={style.screen}>
        <ThemedStatusBar />
        <Loading color={textHighlighted} />
      </View>
    );
  }

  function completeMessage(next: string): void {
    cursor.moveTo(findCursor(message, next));
    setMessage(next);
    input.current?.focus();
  }
  return (
    <View style={style.screen}>
      <ThemedStatusBar />
      <ErrorText error={error} textStyle={style.error} />
      <TextInputWithLocalizedPlaceholder
        {...cursor.field}
        ref={input}
        testID="edit-message"
        value={message}
        onChangeText={setMessage}
        placeholder={{ id: 'edit_post.editPost' }}
        placeholderTextColor={changeOpacity(textHighlighted, 0.4)}
        keyboardAppearance={getKeyboardAppearanceFromTheme(theme)}
        multiline
        numberOfLines={10}
        autoFocus
        submitBehavior="newline"
        underlineColorAndroid="transparent"
        style={[style.input, { height: height / 2 - 40 }]}
      />
      <KeyboardBar style={style.suggestions}>
        <Autocomplete
          value={message}
          cursorPosition={cursorPosition}
          maxHeight={AUTOCOMPLETE_MAX_HEIGHT}
          onChangeText={completeMessage}
          nestedScrollEnabled
        />
      </KeyboardBar>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  screen: { flex: 1, backgroundColor: colors.layoutBottom },
  error: { paddingHorizontal: 12, paddingVertical: 8 },
  input: {
    // What is written at its end would lie under the phone's keyboard.
    flexShrink: 1,
    backgroundColor: colors.layoutTop,
    color: colors.textHighlighted,
    fontSize: 14,
    lineHeight: 20,
    padding: 15,
    textAlignVertical: 'top',
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  suggestions: { flex: 1, justifyContent: 'flex-end' },
}));
