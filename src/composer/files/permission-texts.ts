import type { IntlShape } from '@/i18n/IntlProvider';
import { appName } from '@/platform/device';

/** What the app wants to reach, as it asks whoever has refused it before. */
const PROMPTS = {
  camera: 'mobile.camera_photo_permission_denied',
  video_camera: 'mobile.camera_video_permission_denied',
  storage: 'mobile.storage_permission_denied',
  video: 'mobile.android.videos_permission_denied',
  photo: 'mobile.android.photos_permission_denied',
} as const;

export function getPermissionDeniedMessage(intl: Pick<IntlShape, 'formatMessage'>, kind: keyof typeof PROMPTS) {
  const id = PROMPTS[kind];
  return {
    title: intl.formatMessage({ id: `${id}_title` as const }, { applicationName: appName }),
    text: intl.formatMessage({ id: `${id}_description` as const }),
    reTryTitle: intl.formatMessage({ id: 'mobile.permission_denied_retry' }),
    okTitle: intl.formatMessage({ id: 'mobile.permission_denied_dismiss' }),
  };
}
