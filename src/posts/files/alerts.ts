import type { MessageId } from '@/i18n/formatter';
import type { IntlShape } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';

type Details = { fileType?: string; onPress?: () => void };

const makeAlert =
  (title: MessageId, description: MessageId) =>
  ({ formatMessage }: Pick<IntlShape, 'formatMessage'>, { fileType, onPress }: Details = {}): void =>
    alert(formatMessage({ id: title }), formatMessage({ id: description }, { fileType }), [
      { text: formatMessage({ id: 'mobile.server_upgrade.button' }), onPress },
    ]);

/** Browsers open a file only right after a press, and it has taken longer. `open` opens it within the next one. */
export const askToOpen = ({ formatMessage }: Pick<IntlShape, 'formatMessage'>, name: string, open: () => void): void =>
  alert(name, undefined, [
    { text: formatMessage({ id: 'mobile.post.cancel' }), style: 'cancel' },
    { text: formatMessage({ id: 'gallery.open_file' }), onPress: open },
  ]);

export const showDownloadDisabledAlert = makeAlert(
  'mobile.downloader.disabled_title',
  'mobile.downloader.disabled_description',
);
export const showDownloadFailedAlert = makeAlert(
  'mobile.downloader.failed_title',
  'mobile.downloader.failed_description',
);
export const showPreparingFailedAlert = makeAlert(
  'mobile.prepare_file.failed_title',
  'mobile.prepare_file.failed_description',
);
/** No app shows files of this type, or the file is not what it claims to be. */
export const showOpeningFailedAlert = makeAlert(
  'mobile.document_preview.failed_title',
  'mobile.document_preview.failed_description',
);
export const showPlaybackFailedAlert = makeAlert(
  'mobile.video_playback.failed_title',
  'mobile.video_playback.failed_description',
);
