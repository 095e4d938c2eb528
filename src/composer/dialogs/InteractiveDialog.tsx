import { useRef } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { DialogFormField } from '@/composer/dialogs/DialogFormField';
import { useDialogForm } from '@/composer/dialogs/useDialogForm';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { MarkdownView } from '@/markdown/view/MarkdownView';
import { KeyboardScrollView } from '@/platform/keyboard';
import type { KeyboardScrollViewHandle } from '@/platform/keyboard/types';
import { ErrorText } from '@/ui/forms/ErrorText';
import { formColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { useCloseButton } from '@/ui/screens/useCloseButton';
import { useKeepChanges } from '@/ui/screens/useKeepChanges';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { getMarkdownBlockStyles, getMarkdownTextStyles } from '@/ui/styles/markdown-styles';
import { changeOpacity, makeStyleSheetFromTheme, useNavigatorStyles } from '@/ui/theme/theme';

/** A form that an integration asks the user to fill in. */
export function InteractiveDialog({ componentId }: { componentId: string }) {
  const theme = useSelector(getTheme);
  const intl = useIntl();
  const style = getStyleSheet(theme);
  const scroll = useRef<KeyboardScrollViewHandle>(null);
  const tops = useRef(new Map<string, number>());
  const { dialog, elements, values, isChanged, errors, error, isSending, change, submit } = useDialogForm((name = '') =>
    scroll.current?.scrollTo(tops.current.get(name) ?? 0),
  );

  useNavigatorStyles(componentId, theme);
  useKeepChanges(componentId, isChanged);
  useTopBarButtons(componentId, {
    left: useCloseButton('close-dialog'),
    right: {
      id: 'submit-dialog',
      text: dialog?.submit_label || intl.formatMessage({ id: 'mobile.survey.submit' }),
      color: theme.colors.textHighlighted,
      enabled: !isSending,
      onPress: () => void submit(),
    },
  });

  return (
    <View style={style.screen}>
      <ThemedStatusBar />
      <KeyboardScrollView ref={scroll} style={style.page} contentContainerStyle={style.content}>
        <ErrorText error={error} textStyle={style.error} />
        {dialog?.introduction_text ? (
          <View style={style.introduction}>
            <MarkdownView
              value={dialog.introduction_text}
              baseTextStyle={style.text}
              textStyles={getMarkdownTextStyles(theme)}
              blockStyles={getMarkdownBlockStyles(theme)}
              disableHashtags
              disableAtMentions
              disableChannelLink
            />
          </View>
        ) : null}
        {elements.map((element) => (
          <View
            key={element.name}
            testID={`dialog-${element.name}`}
            onLayout={({ nativeEvent }) => tops.current.set(element.name, nativeEvent.layout.y)}
          >
            <DialogFormField
              element={element}
              value={values[element.name] ?? null}
              errorText={errors[element.name]}
              onChange={(value) => change(element.name, value)}
            />
          </View>
        ))}
      </KeyboardScrollView>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { layoutTop, textHighlighted } }) => ({
  screen: { flex: 1, backgroundColor: layoutTop },
  page: { backgroundColor: changeOpacity(textHighlighted, 0.03) },
  content: { ...formColumn, flexGrow: 1, paddingTop: 10, paddingBottom: 20 },
  error: { marginTop: 15, marginLeft: 15, fontSize: 14, fontWeight: 'bold', textAlign: 'left' },
  introduction: { marginHorizontal: 15 },
  text: { fontSize: 14, lineHeight: 20, color: textHighlighted },
}));
