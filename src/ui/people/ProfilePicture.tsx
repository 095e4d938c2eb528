import { memo, type ReactNode, useEffect } from 'react';
import { Image, View } from 'react-native';
import { shallowEqual, useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { getCurrentUserId } from '@/entities/base';
import { getTheme } from '@/entities/preferences/selectors';
import { isDarkTheme } from '@/entities/preferences/theme';
import { getStatusForUserId, getUser } from '@/entities/users/selectors';
import { getStatusesByIdsBatchedDebounced } from '@/entities/users/statuses';
import { useIntl } from '@/i18n/IntlProvider';
import { CachedImage, fetchEarly } from '@/platform/image';
import { getProfileImageUri } from '@/shell/chat/selectors';
import type { StoreState } from '@/store/state';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { setProfileImageUri } from '@/ui/people/profile-image-actions';
import { getStatusText, StatusSign } from '@/ui/people/UserStatus';
import { usePicture } from '@/ui/people/usePicture';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

const PLACEHOLDERS = {
  dark: fetchEarly(require('../../../assets/images/avatar-placeholder-darkmode.png')),
  light: fetchEarly(require('../../../assets/images/avatar-placeholder-lightmode.png')),
};
const BLOCKED = require('../../../assets/images/block_user.png');
/** Room for the badge to stand out. */
const OVERHANG = 2;

export type ProfilePictureProps = {
  userId?: string;
  size?: number;
  statusSize?: number;
  showStatus?: boolean;
  /** In place of the user's status in the store. */
  status?: string;
  /** Stands in the corner in place of the badge. */
  statusView?: ReactNode;
  /** Shows a camera as badge, and `imageUri` when there is one. */
  edit?: boolean;
  imageUri?: string;
  /** Shows the placeholder while the server takes the picture away. */
  profileImageRemove?: boolean;
  isUserBlocked?: boolean;
  testID?: string;
};

/** The round picture of a person. */
export const ProfilePicture = memo(function ProfilePicture(props: ProfilePictureProps) {
  // Nothing of one person may be left when a view goes on to the next.
  return <PersonPicture key={props.userId} {...props} />;
});

function PersonPicture({
  userId = '',
  size = 128,
  statusSize = 14,
  showStatus = true,
  status: givenStatus,
  statusView,
  edit = false,
  imageUri = '',
  profileImageRemove,
  isUserBlocked = false,
  testID,
}: ProfilePictureProps) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const { theme, user, storedStatus, pending } = useSelector(
    (state: StoreState) => ({
      theme: getTheme(state),
      user: getUser(state, userId),
      storedStatus: getStatusForUserId(state, userId),
      pending: getCurrentUserId(state) === userId ? (getProfileImageUri(state) ?? '') : '',
    }),
    shallowEqual,
  );
  const style = getStyleSheet(theme);

  const status = givenStatus || storedStatus;
  const isStatusMissing = Boolean(user) && !status;
  useEffect(() => {
    if (isStatusMissing) dispatch(getStatusesByIdsBatchedDebounced(userId));
  }, [dispatch, isStatusMissing, userId]);

  const serverUrl = user ? Client4.getProfilePictureUrl(user.id, user.last_picture_update) : '';
  const uri = usePicture({ serverUrl, pending, picked: edit ? imageUri : '', removal: profileImageRemove }, () => {
    if (pending) dispatch(setProfileImageUri(''));
  });

  const round = { width: size, height: size, borderRadius: size / 2 };
  const placeholder = isDarkTheme(theme) ? PLACEHOLDERS.dark : PLACEHOLDERS.light;
  const hasBadge = !isUserBlocked && (showStatus || edit) && user && !user.is_bot;

  function renderPicture() {
    if (isUserBlocked) {
      return <Image source={BLOCKED} resizeMode="contain" style={{ ...round, width: size / 2 }} />;
    }
    if (!uri) return <Image source={placeholder} style={round} />;
    return <CachedImage key={uri} source={{ uri }} placeholder={placeholder} style={round} />;
  }

  function renderBadge() {
    if (statusView) return <View style={style.corner}>{statusView}</View>;
    if (!hasBadge) return null;
    const badge = [style.corner, style.badge, { borderRadius: statusSize / 2 }];
    if (edit) {
      return (
        <View style={[badge, style.camera, { width: statusSize, height: statusSize }]}>
          <AmbrellIcon name="camera-picture-regular" size={statusSize / 1.7} color={theme.colors.secondaryMain} />
        </View>
      );
    }
    if (!status) return <View style={badge} />;
    return (
      <View
        accessibilityRole="image"
        accessibilityLabel={intl.formatMessage({ id: getStatusText(status) })}
        style={badge}
      >
        <StatusSign size={statusSize} status={status} theme={theme} />
      </View>
    );
  }

  return (
    <View testID={testID} style={{ width: size + OVERHANG, height: size + OVERHANG }}>
      {renderPicture()}
      {renderBadge()}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  corner: { position: 'absolute', bottom: 0, right: 0 },
  badge: { overflow: 'hidden', alignItems: 'center', justifyContent: 'center', backgroundColor: colors.absoluteLight },
  camera: { backgroundColor: colors.layoutTop, borderWidth: 1, borderColor: colors.layoutDivider },
}));
