import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getStore } from '@/common/store-holder';
import { useOneTask } from '@/common/useOneTask';
import { getTheme } from '@/entities/preferences/selectors';
import { getCurrentTeam } from '@/entities/teams/selectors';
import { loadMe } from '@/entities/users/actions';
import { afterInteractions, useScreen } from '@/platform/navigation';
import { resetToChannel } from '@/shell/navigation/navigation';
import { logout } from '@/shell/session/session';
import { selectDefaultTeam } from '@/shell/session/team-selection';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';
import { Loading } from '@/ui/placeholders/Loading';
import { useNavigatorStyles } from '@/ui/theme/theme';

/** Stands in for the app while the user's teams cannot be loaded. */
export function ErrorTeamsList({ componentId }: { componentId: string }) {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const [loading, run] = useOneTask();
  useNavigatorStyles(componentId, theme);
  useScreen({
    navigationButtonPressed: ({ buttonId }) => {
      if (buttonId === 'logout') afterInteractions(() => void dispatch(logout()));
    },
  });

  const retry = () =>
    run(async () => {
      await dispatch(loadMe());
      // While there is still no team, this opens the page that tells why.
      await dispatch(selectDefaultTeam());
      if (getCurrentTeam(getStore().getState())) await resetToChannel({ disableTermsModal: true });
    });

  if (loading) return <Loading color={theme.colors.textHighlighted} />;
  return (
    <View style={{ flex: 1, backgroundColor: theme.colors.absoluteLight }}>
      <ThemedStatusBar />
      <FailedNetworkAction theme={theme} onRetry={retry} />
    </View>
  );
}
