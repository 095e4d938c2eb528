import { type ReactNode, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { shallowEqual, useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { useOneTask } from '@/common/useOneTask';
import { getCurrentUserId } from '@/entities/base';
import { getChannel, getCurrentChannel } from '@/entities/channels/selectors';
import { getFilePublicLink } from '@/entities/files/actions';
import { canDownloadFilesOnMobile, getConfig } from '@/entities/general/selectors';
import { getPost } from '@/entities/posts/selectors';
import { getTeammateNameDisplaySetting } from '@/entities/preferences/selectors';
import { themes } from '@/entities/preferences/theme';
import { displayUsername } from '@/entities/users/helpers';
import { getUser } from '@/entities/users/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { t } from '@/i18n/t';
import { PlatformError } from '@/platform/common';
import { getCachedConfig, onChange } from '@/platform/managedConfig';
import { copyText } from '@/platform/sharing';
import { Text } from '@/platform/text';
import type { GalleryFile } from '@/posts/files/gallery-files';
import { PostProfilePicture } from '@/posts/row/PostProfilePicture';
import { isMadeByWebhook } from '@/posts/row/webhook';
import { notePlace } from '@/shell/navigation/place';
import { tellRefusal } from '@/shell/tell-refusal';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { ProfilePicture } from '@/ui/people/ProfilePicture';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

type GalleryFooterContentProps = {
  file: GalleryFile;
  height: number;
  onDownload: () => Promise<unknown>;
  /** Tells the person what was copied. */
  onCopied: (text: string) => Promise<void>;
};

export function GalleryFooterContent({ file, height, ...actions }: GalleryFooterContentProps) {
  return (
    <View style={[styles.content, { height }]}>
      <GalleryFooterAvatar file={file} />
      <GalleryFooterDetails file={file} />
      <GalleryFooterActions file={file} {...actions} />
    </View>
  );
}

const AVATAR_SIZE = 32;

function GalleryFooterAvatar({ file }: { file: GalleryFile }) {
  const post = useSelector((state: StoreState) => getPost(state, file.post_id));
  return (
    <View style={styles.avatar}>
      {post ? (
        <PostProfilePicture post={post} ppSize={AVATAR_SIZE} isBulletin />
      ) : (
        <ProfilePicture userId={file.user_id} size={AVATAR_SIZE} showStatus={false} />
      )}
    </View>
  );
}

/** Who has shared the file and where, as far as the store knows. */
function readOrigin(state: StoreState, file: GalleryFile) {
  const post = getPost(state, file.post_id);
  const userId = post?.user_id ?? file.user_id;
  const override = post && isMadeByWebhook(post) ? post.props.override_username : null;
  const channel = post ? getChannel(state, post.channel_id) : getCurrentChannel(state);
  const overridesName = typeof override === 'string' && getConfig(state).EnablePostUsernameOverride === 'true';
  return {
    isOwn: userId === getCurrentUserId(state),
    name: overridesName ? override : displayUsername(getUser(state, userId), getTeammateNameDisplaySetting(state)),
    channelName: channel?.display_name ?? '',
  };
}

function GalleryFooterDetails({ file }: { file: GalleryFile }) {
  const { isOwn, name, channelName } = useSelector((state: StoreState) => readOrigin(state, file), shallowEqual);
  const { formatMessage } = useIntl();
  const { subheaderV2, microText } = globalStylesWithTheme(themes.dark);
  const own = { id: t('channel_header.directchannel.you') };
  return (
    <View style={styles.details}>
      <Text numberOfLines={1} style={subheaderV2}>
        {isOwn ? formatMessage(own, { displayname: name }) : name}
      </Text>
      <FormattedText
        id="gallery.footer.channel_name"
        values={{ channelName: `~${channelName}` }}
        numberOfLines={1}
        style={microText}
      />
    </View>
  );
}

const subscribeToConfig = (listener: () => void) => onChange(listener).remove;

function GalleryFooterActions({ file, onDownload, onCopied }: Omit<GalleryFooterContentProps, 'height'>) {
  const dispatch = useDispatch<Dispatch>();
  const { formatMessage } = useIntl();
  const canDownloadFiles = useSelector(canDownloadFilesOnMobile);
  const hasPublicLinks = useSelector((state: StoreState) => getConfig(state).EnablePublicLink === 'true');
  const { copyAndPasteProtection } = useSyncExternalStore(subscribeToConfig, getCachedConfig);
  // The server does not know a file yet that is still on its way.
  const isSent = !file.id.startsWith('uid');

  async function copyPublicLink(): Promise<void> {
    const place = notePlace();
    const getLink = async () => {
      const { data, error } = await dispatch(getFilePublicLink(file.id));
      if (error) dispatch(tellRefusal(error));
      // Something else may have been copied by then.
      if (!data || place.isLeft()) throw new PlatformError('cancelled');
      return data.link;
    };
    try {
      await copyText(getLink());
    } catch (error) {
      if (error instanceof PlatformError && error.cancelled) return;
      throw error;
    }
    await onCopied(formatMessage({ id: 'mobile.public_link.copied', defaultMessage: 'Public link copied' }));
  }

  return (
    <View style={styles.actions}>
      <GalleryFooterAction
        testID="copy-public-link"
        label={formatMessage({ id: 'referral.action.copy.link' })}
        isVisible={isSent && hasPublicLinks && copyAndPasteProtection !== 'true'}
        action={copyPublicLink}
      >
        <AmbrellIcon name="link-hyperlink-diagonal" size={24} color="#FFFFFF" />
      </GalleryFooterAction>
      <GalleryFooterAction
        testID="download-file"
        label={formatMessage({ id: 'file_attachment.download' })}
        isVisible={canDownloadFiles}
        action={onDownload}
      >
        <AmbrellIcon name="share-regular" size={24} color="#FFFFFF" />
      </GalleryFooterAction>
    </View>
  );
}

type GalleryFooterActionProps = {
  testID: string;
  label: string;
  isVisible: boolean;
  action: () => Promise<unknown>;
  children: ReactNode;
};

/** Rests while what it has started goes on. */
function GalleryFooterAction({ testID, label, isVisible, action, children }: GalleryFooterActionProps) {
  const [isBusy, run] = useOneTask();
  if (!isVisible) return null;
  const press = () =>
    run(async () => {
      await action();
    });
  return (
    <Touchable testID={testID} accessibilityLabel={label} aria-busy={isBusy} onPress={press}>
      {children}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  // The file below it can still be moved.
  content: { flexDirection: 'row', alignItems: 'center', padding: 16, pointerEvents: 'box-none' },
  avatar: { pointerEvents: 'none', borderWidth: 1, borderColor: '#FFFFFF', borderRadius: 17, overflow: 'hidden' },
  details: { flex: 1, marginHorizontal: 12, pointerEvents: 'none' },
  actions: { flexDirection: 'row', gap: 24, marginRight: 8, pointerEvents: 'box-none' },
});
