import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { VerificationMilestoneCard } from '@/auth/verification/VerificationMilestoneCard';
import type { Dispatch } from '@/client/actions/types';
import { usePreventDoubleTap } from '@/common/timing';
import { useOneTask } from '@/common/useOneTask';
import { getCurrentUser } from '@/entities/base';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { useScreen } from '@/platform/navigation';
import { useReach } from '@/platform/navigation/reach';
import { AboutSection } from '@/settings/profile/AboutSection';
import { AccountSection } from '@/settings/profile/AccountSection';
import { AppSettingsSection } from '@/settings/profile/AppSettingsSection';
import { CompanySection } from '@/settings/profile/CompanySection';
import { EmploymentSection } from '@/settings/profile/EmploymentSection';
import { ProfileHeader } from '@/settings/profile/ProfileHeader';
import { TextInputModal } from '@/settings/profile/TextInputModal';
import { SettingsRow } from '@/settings/rows/SettingsRow';
import { dismissAllModals } from '@/shell/navigation/navigation';
import { notePlace } from '@/shell/navigation/place';
import { confirmSignOut } from '@/shell/session/lost-session';
import { logout } from '@/shell/session/session';
import { NetworkIndicator } from '@/ui/connection/NetworkIndicator';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';
import { Divider } from '@/ui/kit/Divider';
import { readingColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { updateUser } from '@/ui/people/profile-image-actions';
import { Loading } from '@/ui/placeholders/Loading';
import { useNavigatorStyles } from '@/ui/theme/theme';

/** The user's own profile and the settings of the app. Every change is saved at once. */
export function EditProfile({ componentId }: { componentId: string }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const showError = useErrorFlash();
  const theme = useSelector(getTheme);
  const { layoutBottom, textHighlighted } = theme.colors;
  const currentUser = useSelector(getCurrentUser);
  const [isNaming, setIsNaming] = useState(false);
  const page = useReach(!isNaming, true);
  const [updating, run] = useOneTask();
  useNavigatorStyles(componentId, theme);

  const close = () => void dismissAllModals();
  useScreen({
    navigationButtonPressed: ({ buttonId }) => {
      if (buttonId === 'close-edit-post') close();
    },
  });

  const updateUsername = (username: string) => {
    if (username === currentUser?.username) return;
    void run(async () => {
      const place = notePlace();
      const { error } = await dispatch(updateUser({ username }));
      if (error) showError(error);
      else if (!place.isLeft()) close();
    });
  };
  const handleLogout = usePreventDoubleTap(async () => {
    if (await dispatch(confirmSignOut())) await dispatch(logout());
  });

  if (!currentUser) return null;
  return (
    <View style={{ flex: 1, backgroundColor: layoutBottom }}>
      <NetworkIndicator />
      <ThemedStatusBar />
      <View ref={page} style={{ flex: 1 }}>
        <ScrollView bounces={false} contentContainerStyle={readingColumn} testID="own-profile">
          <ProfileHeader currentUser={currentUser} onEditName={() => setIsNaming(true)} />
          <Divider height={8} />
          <VerificationMilestoneCard />
          <Divider height={16} />
          <CompanySection />
          <EmploymentSection />
          <AccountSection currentUser={currentUser} />
          <AppSettingsSection />
          <AboutSection />
          <SettingsRow i18nId="sidebar_right_menu.logout" isDestructor separator={false} onPress={handleLogout} />
          <Divider height={24} />
        </ScrollView>
        {updating && (
          <View style={[StyleSheet.absoluteFill, { backgroundColor: layoutBottom }]}>
            <Loading color={textHighlighted} />
          </View>
        )}
      </View>
      {isNaming && (
        <TextInputModal
          screenId={componentId}
          label={intl.formatMessage({ id: 'user.settings.general.username' })}
          value={currentUser.username}
          onSubmitEditing={updateUsername}
          onClose={() => setIsNaming(false)}
        />
      )}
    </View>
  );
}
