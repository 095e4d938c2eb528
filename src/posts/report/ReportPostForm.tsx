import { useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import type { PostRecord } from '@/client/records';
import { usePreventDoubleTap } from '@/common/timing';
import { useOneTask } from '@/common/useOneTask';
import { AppConfig } from '@/config';
import { reportPost } from '@/entities/posts/actions';
import { getReportReasons } from '@/entities/posts/helpers';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { alertErrorWithFallback } from '@/shell/alerts';
import { openOutside } from '@/shell/links/web-page';
import { getCloseButton } from '@/shell/navigation/close-button';
import { dismissModal, showModal } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { AppIcon } from '@/ui/icons/AppIcon';
import { readingColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { GlobalStyles, globalStylesWithTheme } from '@/ui/styles/global-styles';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

/** Asks for the reason, sends the report and thanks for it. */
export function ReportPostForm({ post }: { post: PostRecord }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const [selectedReason, setSelectedReason] = useState<string | null>(null);
  const [reported, setReported] = useState(false);
  const [isSending, run] = useOneTask();
  const page = useRef<ScrollView>(null);

  const describe = (kind: 'title' | 'description', reason: string) =>
    intl.formatMessage({ id: `mobile.report.${kind}.${reason}`, defaultMessage: reason });

  const report = (reason: string) =>
    run(async () => {
      if (reported) {
        await dismissModal();
        return;
      }
      const { error } = await dispatch(reportPost(post.id, reason));
      if (error) alertErrorWithFallback(intl, error, { id: 'mobile.request.invalid_response' });
      else setReported(true);
    });

  return (
    <ScrollView
      ref={page}
      // The thanks push the button off small screens.
      onContentSizeChange={() => reported && page.current?.scrollToEnd()}
      style={style.screen}
      contentContainerStyle={readingColumn}
    >
      <ThemedStatusBar />
      <FormattedText
        id="mobile.post.report.question"
        style={[globalStylesWithTheme(theme).signupButtonText, style.question]}
      />
      <View accessibilityRole="radiogroup" style={style.reasons}>
        {getReportReasons().map((reason, index, { length }) => {
          const isSelected = reason === selectedReason;
          return (
            <Touchable
              key={reason}
              accessibilityRole="radio"
              accessibilityLabel={describe('title', reason)}
              aria-checked={isSelected}
              disabled={reported || isSending}
              onPress={() => setSelectedReason(reason)}
              style={[style.reason, index < length - 1 && style.separated]}
            >
              <AppIcon
                type="material"
                name={isSelected ? 'radio-button-checked' : 'radio-button-unchecked'}
                size={24}
                style={isSelected ? style.checked : style.unchecked}
              />
              <View style={style.texts}>
                <Text style={style.title}>{describe('title', reason)}</Text>
                <Text style={style.description}>{describe('description', reason)}</Text>
              </View>
            </Touchable>
          );
        })}
      </View>
      <FormattedText
        id="mobile.report.disclaimer"
        values={{ link: <GuidelineLink />, newLine: '\n' }}
        style={[style.description, style.note]}
      />
      {reported && selectedReason && (
        <FormattedText
          id="mobile.report.success"
          values={{ reason: describe('title', selectedReason) }}
          accessibilityRole="alert"
          style={style.thanks}
        />
      )}
      {selectedReason && (
        <Touchable
          testID="report"
          aria-busy={isSending}
          onPress={() => void report(selectedReason)}
          style={style.button}
        >
          <FormattedText
            id={reported ? 'close' : 'mobile.post.report'}
            style={[GlobalStyles.buttonText, isSending && style.waiting]}
          />
        </Touchable>
      )}
    </ScrollView>
  );
}

/** The rules that a report is measured by. Where the build names no page with them it is only a text. */
function GuidelineLink() {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const url = AppConfig.TermConditionLink;
  const showTermsOfServiceModal = usePreventDoubleTap(async () => {
    if (openOutside(url)) return;
    const closeButton = await getCloseButton(theme);
    await showModal('Webview', intl.formatMessage({ id: 'mobile.tos_link' }), { closeButton, url });
  });
  return (
    <Text
      accessibilityRole={url ? 'link' : undefined}
      onPress={url ? showTermsOfServiceModal : undefined}
      style={getStyleSheet(theme).link}
    >
      {intl.formatMessage({ id: 'mobile.community.guideline' })}
    </Text>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => {
  const { absoluteLight, layoutBottom, secondaryDark, secondaryMain, textHighlighted } = colors;
  const line = changeOpacity(textHighlighted, 0.15);
  const small = { fontSize: 12, fontWeight: '500', lineHeight: 14 } as const;
  return {
    screen: { flex: 1, backgroundColor: layoutBottom },
    question: { marginTop: 30, marginLeft: 8, marginBottom: 8, color: textHighlighted },
    reasons: { marginTop: 10, backgroundColor: absoluteLight },
    reason: { flexDirection: 'row', alignItems: 'center', padding: 10 },
    separated: { borderBottomWidth: 1, borderBottomColor: line },
    checked: { color: secondaryMain },
    unchecked: { color: textHighlighted },
    texts: { flex: 1, marginLeft: 10, gap: 4 },
    title: { fontSize: 16, lineHeight: 18, fontWeight: 'bold', color: textHighlighted },
    description: { ...small, color: changeOpacity(textHighlighted, 0.7) },
    note: { padding: 20 },
    link: { ...small, color: secondaryMain },
    thanks: { padding: 20, fontSize: 14, lineHeight: 18, fontWeight: '500', color: secondaryDark },
    button: {
      alignItems: 'center',
      paddingVertical: 20,
      backgroundColor: absoluteLight,
      borderWidth: 1,
      borderColor: line,
    },
    waiting: { opacity: 0.5 },
  };
});
