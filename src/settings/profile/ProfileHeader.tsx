import { ActivityIndicator, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { UserRecord } from '@/client/records';
import { getTheme } from '@/entities/preferences/selectors';
import { isVerifiedUser } from '@/entities/users/helpers';
import { Text } from '@/platform/text';
import { ProfilePictureChooser } from '@/settings/profile/ProfilePictureChooser';
import { useProfilePicture } from '@/settings/profile/useProfilePicture';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { ProfilePicture } from '@/ui/people/ProfilePicture';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type ProfileHeaderProps = { currentUser: UserRecord; onEditName: () => void };

/** How others see the user: picture, public name and standing. The first two can be changed. */
export function ProfileHeader({ currentUser, onEditName }: ProfileHeaderProps) {
  const theme = useSelector(getTheme);
  const { stateInfo, textDisabled, textHighlighted } = theme.colors;
  const { pinTextStyle, microText } = globalStylesWithTheme(theme);
  const style = getStyleSheet(theme);
  const { isSaving, isRemoving, handleUploadProfileImage, handleRemoveProfileImage } = useProfilePicture();

  return (
    <View style={style.header}>
      <ProfilePictureChooser
        currentUser={currentUser}
        onChoose={handleUploadProfileImage}
        removeProfileImage={handleRemoveProfileImage}
      >
        <ProfilePicture userId={currentUser.id} size={96} statusSize={32} edit profileImageRemove={isRemoving} />
        {isSaving && <ActivityIndicator color={textHighlighted} style={style.saving} />}
      </ProfilePictureChooser>
      {currentUser.username ? (
        <>
          <Touchable onPress={onEditName} style={style.name} testID="username">
            <Text numberOfLines={1} style={[pinTextStyle, { flexShrink: 1 }]}>
              {currentUser.username}
            </Text>
            <AmbrellIcon name="pen-edit-regular" size={20} color={textDisabled} />
          </Touchable>
          {isVerifiedUser(currentUser) ? (
            <FormattedText id="user.status.verified" style={[microText, { color: stateInfo }]} />
          ) : (
            <FormattedText id="user.status.public" style={[microText, { color: textDisabled }]} />
          )}
        </>
      ) : null}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  header: { alignItems: 'center', paddingVertical: 16, backgroundColor: colors.layoutTop },
  saving: { position: 'absolute', top: 0, left: 0, right: 0, bottom: 0 },
  name: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    maxWidth: '100%',
    paddingHorizontal: 16,
    marginTop: 12,
    marginBottom: 4,
  },
}));
