import { useEffect, useState } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, TextInput, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { PaperPlaneIcon } from '@/composer/controls/PaperPlaneIcon';
import { getCurrentUserId } from '@/entities/base';
import { getChannel } from '@/entities/channels/selectors';
import { getAllowedServerMaxFileSize } from '@/entities/files/helpers';
import { getConfig } from '@/entities/general/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { PlatformError } from '@/platform/common';
import { close } from '@/platform/shareTarget';
import { Text } from '@/platform/text';
import { getTeamChannels } from '@/share/actions';
import { passDeviceLock } from '@/share/device-lock';
import { findProblem, readShare, type Share } from '@/share/read-share';
import { ShareChannelButton } from '@/share/ShareChannelPicker';
import { SharedFileRow } from '@/share/SharedFileRow';
import { showShareError } from '@/share/ShareErrorBoundary';
import { SharePage } from '@/share/SharePage';
import { ShareTeamButton } from '@/share/ShareTeamPicker';
import { colors } from '@/share/theme';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { readingColumn } from '@/ui/layout/columns';
import { Loading } from '@/ui/placeholders/Loading';
import { Typography } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

const MAX_MESSAGE_LENGTH = 4000;

export type ShareScreenProps = {
  teamId: string;
  channelId: string;
  goToTeams: () => void;
  goToChannels: () => void;
};

/** Shows what is to be shared, and where it will go. */
export function ShareScreen({ teamId, channelId, goToTeams, goToChannels }: ShareScreenProps) {
  const intl = useIntl();
  const [share, changeValue] = useShare(teamId);
  const currentUserId = useSelector(getCurrentUserId);
  const maxFileSize = useSelector((state: StoreState) => getAllowedServerMaxFileSize(getConfig(state)));
  const channelDisplayName = useSelector((state: StoreState) => getChannel(state, channelId))?.display_name ?? '';
  const [isPosting, setPosting] = useState(false);

  const problem = share && findProblem(share, teamId, maxFileSize);
  const value = share?.text ?? '';
  const hasContent = value.trim() !== '' || Boolean(share?.files.length);

  async function onPost({ session, files, text }: Share): Promise<void> {
    if (text.length > MAX_MESSAGE_LENGTH) {
      alert(
        intl.formatMessage({ id: 'mobile.share_extension.too_long_title' }),
        intl.formatMessage(
          { id: 'mobile.share_extension.too_long_message' },
          { count: text.length, max: MAX_MESSAGE_LENGTH },
        ),
      );
      return;
    }
    if (!session) return;
    setPosting(true);
    try {
      await close({ ...session, channelId, currentUserId, files, value: text });
    } catch (error) {
      setPosting(false);
      if (error instanceof PlatformError && error.cancelled) return;
      const isRefused = error instanceof PlatformError && error.code === 'status' && error.message;
      alert('', isRefused ? error.message : intl.formatMessage({ id: 'mobile.failed_network_action.title' }));
    }
  }

  const post = share && !problem && (
    <Touchable
      testID="share-post"
      accessibilityLabel={intl.formatMessage({ id: 'mobile.push_notification_reply.button' })}
      disabled={isPosting || !channelId || !hasContent}
      onPress={() => void onPost(share)}
      style={[styles.post, (!channelId || !hasContent) && styles.disabled]}
    >
      {isPosting ? (
        <ActivityIndicator color={colors.textHighlighted} />
      ) : (
        <PaperPlaneIcon width={20} height={20} color={colors.textHighlighted} />
      )}
    </Touchable>
  );

  return (
    <SharePage
      title={intl.formatMessage({ id: 'mobile.extension.title' })}
      onClose={() => void close(null)}
      action={post}
    >
      {!share ? (
        <Loading />
      ) : problem ? (
        <FormattedText testID="share-problem" {...problem} style={styles.problem} />
      ) : (
        <View style={[readingColumn, styles.half]}>
          <ScrollView style={styles.half} keyboardShouldPersistTaps="handled">
            <TextInput
              testID="share-text"
              multiline
              autoCapitalize="sentences"
              placeholder={intl.formatMessage({ id: 'create_post.write' }, { channelDisplayName })}
              placeholderTextColor={colors.textDisabled}
              editable={!isPosting}
              value={value}
              onChangeText={changeValue}
              underlineColorAndroid="transparent"
              style={styles.input}
            />
            {share.files.map((file) => (
              <SharedFileRow key={file.fullPath} file={file} />
            ))}
          </ScrollView>
          <ScrollView style={styles.half} keyboardShouldPersistTaps="handled">
            {value !== '' && <Remaining count={MAX_MESSAGE_LENGTH - value.length} />}
            <ShareTeamButton teamId={teamId} disabled={isPosting} onPress={goToTeams} />
            <ShareChannelButton channelId={channelId} disabled={isPosting} onPress={goToChannels} />
          </ScrollView>
        </View>
      )}
    </SharePage>
  );
}

const Remaining = ({ count }: { count: number }) => (
  <Text style={[styles.remaining, count < 0 && styles.tooLong]}>{count}</Text>
);

/** What was shared, once the person may post it. The text in it can be changed. */
function useShare(teamId: string): [Share | undefined, changeText: (text: string) => void] {
  const intl = useIntl();
  const dispatch = useDispatch<Dispatch>();
  const [share, setShare] = useState<Share>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: it is read once, for the team that it opens with
  useEffect(() => {
    const open = async () => {
      if (!(await passDeviceLock(intl))) {
        await close(null);
        return;
      }
      const read = await readShare();
      if (read.session && teamId) void dispatch(getTeamChannels(teamId));
      setShare(read);
    };
    open().catch(showShareError);
  }, []);
  return [share, (text) => setShare((before) => before && { ...before, text })];
}

const styles = StyleSheet.create({
  post: { width: 50, height: 50, alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.3 },
  problem: { ...Typography.Mini, color: colors.stateNegative, padding: 24, textAlign: 'center' },
  half: { flex: 1 },
  input: {
    ...Typography.Mini,
    height: 150,
    padding: 16,
    color: colors.textHighlighted,
    textAlignVertical: 'top',
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  remaining: { ...Typography.Mini, color: colors.textHighlighted, opacity: 0.5, padding: 12, textAlign: 'right' },
  tooLong: { color: colors.stateNegative },
});
