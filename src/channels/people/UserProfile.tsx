import { useCallback, useEffect, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { useProfileNavigation } from '@/channels/bars/useProfileNavigation';
import { ChannelInfoRow } from '@/channels/info/ChannelInfoRow';
import { InfoSection } from '@/channels/info/InfoSection';
import type { Dispatch } from '@/client/actions/types';
import type { UserRecord } from '@/client/records';
import type { ActionError } from '@/common/errors';
import { useOneTask } from '@/common/useOneTask';
import { AppConfig, type ProfileLink } from '@/config';
import { getCurrentUserId } from '@/entities/base';
import { loadBot } from '@/entities/bots/actions';
import { getAutolinkedUrlSchemes } from '@/entities/general/selectors';
import { getTeammateNameDisplaySetting, getTheme } from '@/entities/preferences/selectors';
import { getUser as loadUser } from '@/entities/users/actions';
import { displayUsername, isGuest } from '@/entities/users/helpers';
import { getUser } from '@/entities/users/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { openLink } from '@/markdown/view/links/open-link';
import { Text } from '@/platform/text';
import { openConversation } from '@/shell/open-channel';
import type { StoreState } from '@/store/state';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { ErrorText } from '@/ui/forms/ErrorText';
import { TextButton } from '@/ui/kit/TextButton';
import { readingColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { ProfilePicture } from '@/ui/people/ProfilePicture';
import { BotTag, GuestTag } from '@/ui/people/Tag';
import { Loading } from '@/ui/placeholders/Loading';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { makeStyleSheetFromTheme, useNavigatorStyles } from '@/ui/theme/theme';

export type UserProfileProps = { componentId: string; userId: string };

/** Who somebody is, and the way to write to them. */
export function UserProfile({ componentId, userId }: UserProfileProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const isMyUser = useSelector(getCurrentUserId) === userId;
  const { user, error, load } = usePerson(userId);
  const { goToMyProfile } = useProfileNavigation(user);
  useNavigatorStyles(componentId, theme);
  useTopBarButtons(componentId, {
    right: isMyUser
      ? {
          id: 'edit-profile',
          text: intl.formatMessage({ id: 'mobile.routes.user_profile.edit' }),
          color: theme.colors.textHighlighted,
          onPress: goToMyProfile,
        }
      : undefined,
  });

  return (
    <BackgroundContainer>
      <ThemedStatusBar />
      {user ? <Profile user={user} /> : error ? <Missing error={error} onRetry={load} /> : <Loading />}
    </BackgroundContainer>
  );
}

/** Not everybody whose name stands somewhere has been loaded. */
function usePerson(userId: string) {
  const dispatch = useDispatch<Dispatch>();
  const user = useSelector((state: StoreState) => getUser(state, userId));
  const [error, setError] = useState<ActionError>();
  const isMissing = !user;
  const isBot = Boolean(user?.is_bot);

  const load = useCallback(async () => {
    setError(undefined);
    setError((await dispatch(loadUser(userId))).error);
  }, [dispatch, userId]);

  useEffect(() => {
    if (isMissing) void load();
  }, [isMissing, load]);
  useEffect(() => {
    if (isBot) void dispatch(loadBot(userId));
  }, [dispatch, isBot, userId]);
  return { user, error, load };
}

function Missing({ error, onRetry }: { error: ActionError; onRetry: () => void }) {
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
      <ErrorText error={error} />
      <TextButton id="mobile.failed_network_action.retry" onPress={onRetry} />
    </View>
  );
}

function Profile({ user }: { user: UserRecord }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const displayName = displayUsername(user, useSelector(getTeammateNameDisplaySetting));
  const schemes = useSelector(getAutolinkedUrlSchemes);
  const [, run] = useOneTask();

  const sendMessage = () => run(() => dispatch(openConversation([user.id])));

  return (
    <ScrollView contentContainerStyle={readingColumn}>
      <View style={style.head}>
        <ProfilePicture userId={user.id} size={128} showStatus={false} />
        {displayName !== '' && (
          <View style={style.line}>
            <Text style={style.name}>{displayName}</Text>
            <BotTag show={Boolean(user.is_bot)} theme={theme} />
            <GuestTag show={isGuest(user)} theme={theme} />
          </View>
        )}
      </View>
      <InfoSection title={intl.formatMessage({ id: 'mobile.profile.app.settings' })}>
        <ChannelInfoRow
          icon="direct-message-regular"
          label={intl.formatMessage({
            id: 'mobile.routes.user_profile.direct_message',
            defaultMessage: 'Direct message',
          })}
          action={() => void sendMessage()}
        />
        {AppConfig.ExperimentalProfileLinks?.map((link) => (
          <ChannelInfoRow
            key={link.textId}
            icon={link.icon}
            label={intl.formatMessage({ id: link.textId, defaultMessage: link.defaultMessage })}
            action={() => {
              if (link.type === 'link') void openLink(getLinkAddress(link, user), schemes);
            }}
          />
        ))}
      </InfoSection>
    </ScrollView>
  );
}

function getLinkAddress({ url }: ProfileLink, { email, username }: UserRecord): string {
  // Mail programs want to see the sign itself.
  const address = encodeURIComponent(email).replace('%40', '@');
  return url.replace('{email}', () => address).replace('{username}', () => encodeURIComponent(username));
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  head: { alignItems: 'center', paddingVertical: 24, paddingHorizontal: 16, backgroundColor: colors.absoluteLight },
  line: { flexDirection: 'row', alignItems: 'center', marginTop: 16, maxWidth: '100%' },
  name: { flexShrink: 1, minWidth: 0, fontSize: 18, fontWeight: '900', color: colors.textHighlighted },
}));
