import type { IntlShape } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { openURL } from '@/platform/linking';
import { playServiceVideo } from '@/platform/media/service-video';
import { getYouTubeVideoId } from '@/ui/links/urls';

const START = /[?&](?:t|start|time_continue)=(?:(\d+)h)?(?:(\d+)m)?(?:(\d+)s?)?(?=[&#]|$)/;

/** The second at which a link says that its video begins. */
export function getYouTubeTime(link: string): number {
  const [, hours = 0, minutes = 0, seconds = 0] = START.exec(link) ?? [];
  return 3600 * Number(hours) + 60 * Number(minutes) + Number(seconds);
}

const openOutside = (link: string) =>
  openURL(link).catch((error: unknown) => alert('', error instanceof Error ? error.message : String(error)));

/** Plays the video in the app if there is a key for that, else where the link leads. */
export async function playYouTubeVideo(link: string, location: string, apiKey: string, intl: IntlShape): Promise<void> {
  if (!apiKey) {
    await openOutside(link);
    return;
  }
  const video = { apiKey, videoId: getYouTubeVideoId(location), autoplay: true, startTime: getYouTubeTime(location) };
  try {
    await playServiceVideo(video);
  } catch (error) {
    const details = error instanceof Error ? error.message : String(error);
    alert(
      intl.formatMessage({ id: 'mobile.youtube_playback_error.title' }),
      intl.formatMessage(
        {
          id: 'mobile.youtube_playback_error.description',
        },
        { details },
      ),
      [
        { text: intl.formatMessage({ id: 'channel_modal.cancel' }), style: 'cancel' },
        {
          text: intl.formatMessage({ id: 'mobile.youtube_playback_error.play' }),
          onPress: () => void openOutside(link),
        },
      ],
    );
  }
}
