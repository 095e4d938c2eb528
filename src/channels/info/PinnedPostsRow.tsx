import { ChannelInfoRow } from '@/channels/info/ChannelInfoRow';
import { usePreventDoubleTap } from '@/common/timing';
import { useIntl } from '@/i18n/IntlProvider';
import { goToScreen } from '@/shell/navigation/navigation';

/** Leads to what everybody in a channel should have seen. */
export function PinnedPostsRow({ channelId }: { channelId: string }) {
  const label = useIntl().formatMessage({ id: 'channel_header.pinnedPosts' });
  const open = usePreventDoubleTap(() => void goToScreen('PinnedPosts', label, { currentChannelId: channelId }));
  return <ChannelInfoRow icon="pin-regular" label={label} action={open} />;
}
