import { useEffect, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import type { TermsOfService as Terms } from '@/client/records';
import { useOneTask } from '@/common/useOneTask';
import { getConfig } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { getTermsOfService, updateMyTermsOfServiceStatus } from '@/entities/users/actions';
import { useIntl } from '@/i18n/IntlProvider';
import { MarkdownView } from '@/markdown/view/MarkdownView';
import { alert } from '@/platform/alert';
import type { IconImage } from '@/platform/icons/types';
import { useClose } from '@/platform/navigation';
import { dismissAllModals } from '@/shell/navigation/navigation';
import { logout } from '@/shell/session/session';
import { readingColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';
import { Loading } from '@/ui/placeholders/Loading';
import { useBackPress } from '@/ui/screens/useBackPress';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { getMarkdownBlockStyles, getMarkdownTextStyles } from '@/ui/styles/markdown-styles';
import { useNavigatorStyles } from '@/ui/theme/theme';

const MAKER = 'Corvane';

/** The server's own terms. Whoever does not accept them is signed out. */
export function TermsOfService({ componentId, closeButton }: { componentId: string; closeButton?: IconImage }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const { absoluteLight, textHighlighted } = theme.colors;
  const siteName = useSelector(getConfig).SiteName || MAKER;
  const [terms, setTerms] = useState<Terms | null>(null);
  const [hasFailed, setHasFailed] = useState(false);
  const [loading, run] = useOneTask();
  const close = useClose();
  useNavigatorStyles(componentId, theme);

  const load = () =>
    run(async () => {
      const { data } = await dispatch(getTermsOfService());
      if (data) setTerms(data);
      else setHasFailed(true);
    });
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the screen opens
  useEffect(() => void load(), []);

  const closeAndLogout = async () => {
    await dismissAllModals();
    await dispatch(logout());
  };

  const registerAnswer = (accepted: boolean, onSuccess: () => void) =>
    run(async () => {
      if (!terms) return;
      const { error } = await dispatch(updateMyTermsOfServiceStatus(terms.id, accepted));
      if (!error) return onSuccess();
      alert(siteName, intl.formatMessage({ id: 'terms_of_service.api_error' }), [
        {
          text: intl.formatMessage({ id: 'mobile.terms_of_service.alert_cancel' }),
          style: 'cancel',
          onPress: closeAndLogout,
        },
        {
          text: intl.formatMessage({ id: 'mobile.terms_of_service.alert_retry' }),
          onPress: () => void registerAnswer(accepted, onSuccess),
        },
      ]);
    });

  const accept = () => registerAnswer(true, close);
  const reject = () =>
    registerAnswer(false, () =>
      alert(siteName, intl.formatMessage({ id: 'mobile.terms_of_service.terms_rejected' }, { siteName }), [
        { text: intl.formatMessage({ id: 'mobile.terms_of_service.alert_ok' }), onPress: closeAndLogout },
      ]),
    );

  const isShown = terms !== null && !loading;
  const common = { text: intl.formatMessage({ id: 'close' }), icon: closeButton, color: textHighlighted };
  useTopBarButtons(componentId, {
    left: terms
      ? { ...common, id: 'reject-terms-of-service', enabled: isShown, onPress: reject }
      : { ...common, id: 'close-terms-of-service', enabled: !loading, onPress: closeAndLogout },
    right: {
      id: 'accept-terms-of-service',
      text: intl.formatMessage({ id: 'terms_of_service.agreeButton' }),
      color: textHighlighted,
      enabled: isShown,
      onPress: accept,
    },
  });
  // Nobody gets past the terms without an answer.
  useBackPress(componentId, true, () => {});

  if (loading || !(terms || hasFailed)) return <Loading color={textHighlighted} />;
  return (
    <View style={{ flex: 1, backgroundColor: absoluteLight }}>
      <ThemedStatusBar />
      {terms ? (
        <ScrollView contentContainerStyle={{ ...readingColumn, padding: 30, paddingBottom: 80 }}>
          <MarkdownView
            value={terms.text}
            baseTextStyle={{ color: textHighlighted, fontSize: 15, lineHeight: 20 }}
            textStyles={getMarkdownTextStyles(theme)}
            blockStyles={getMarkdownBlockStyles(theme)}
            disableHashtags
            disableAtMentions
            disableChannelLink
          />
        </ScrollView>
      ) : (
        <FailedNetworkAction theme={theme} onRetry={load} />
      )}
    </View>
  );
}
