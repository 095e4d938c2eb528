import { mirror, requestTypes } from '@/client/mirror';

export const PreferenceTypes = {
  ...requestTypes('MY_PREFERENCES', 'SAVE_PREFERENCES', 'DELETE_PREFERENCES'),
  ...mirror(
    'RECEIVED_PREFERENCES',
    'RECEIVED_ALL_PREFERENCES',
    'DELETED_PREFERENCES',
    'CHANGE_NATIVE_THEME',
    'CATEGORY_HIDE_USER_MILESTONE_FROM_HOME',
    'CATEGORY_HIDE_WELCOME',
  ),
} as const;
