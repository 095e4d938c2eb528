import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'react-redux';
import { useIntl } from '@/i18n/IntlProvider';
import { onBackPress } from '@/platform/backButton';
import { insets } from '@/platform/device';
import { useReach } from '@/platform/navigation/reach';
import { close } from '@/platform/shareTarget';
import { ShareChannelPicker } from '@/share/ShareChannelPicker';
import { SharePage } from '@/share/SharePage';
import { ShareScreen } from '@/share/ShareScreen';
import { ShareTeamPicker } from '@/share/ShareTeamPicker';
import { getFirstTarget } from '@/share/selectors';
import { colors } from '@/share/theme';
import type { StoreState } from '@/store/state';

/** The share screen, and what is chosen over it. */
type Route = 'Post' | 'Teams' | 'Channels';

export function ShareNavigator() {
  const intl = useIntl();
  const store = useStore<StoreState>();
  const [route, goTo] = useState<Route>('Post');
  const [target, setTarget] = useState(() => getFirstTarget(store.getState()));
  const goBack = () => goTo('Post');
  const page = useReach(route === 'Post');

  useEffect(() => {
    const back = onBackPress(() => {
      if (route === 'Post') void close(null);
      else goTo('Post');
      return true;
    });
    return () => back.remove();
  }, [route]);

  return (
    <View style={styles.root}>
      {/* It keeps what is written in it. */}
      <View ref={page} style={[styles.page, route !== 'Post' && styles.covered]}>
        <ShareScreen {...target} goToTeams={() => goTo('Teams')} goToChannels={() => goTo('Channels')} />
      </View>
      {route === 'Teams' && (
        <SharePage title={intl.formatMessage({ id: 'mobile.routes.selectTeam' })} onClose={goBack} isOver>
          <ShareTeamPicker
            currentTeamId={target.teamId}
            onSelectTeam={(teamId, channelId) => {
              setTarget({ teamId, channelId });
              goBack();
            }}
          />
        </SharePage>
      )}
      {route === 'Channels' && (
        <SharePage title={intl.formatMessage({ id: 'mobile.routes.selectChannel' })} onClose={goBack} isOver>
          <ShareChannelPicker
            currentChannelId={target.channelId}
            onSelectChannel={(channelId) => {
              setTarget({ ...target, channelId });
              goBack();
            }}
          />
        </SharePage>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  root: { flex: 1, backgroundColor: colors.absoluteLight, paddingTop: insets.top, paddingBottom: insets.bottom },
  page: { flex: 1 },
  covered: { display: 'none' },
});
