import type { NotifyProps, UserRecord } from '@/client/records';

/** When the server notifies a user, as it is stored; for a user without settings what the server goes by. */
export function getNotificationProps(user?: UserRecord): NotifyProps {
  if (user?.notify_props) return user.notify_props;
  return {
    channel: 'true',
    comments: 'any',
    desktop: 'all',
    desktop_sound: 'true',
    email: 'true',
    mention_keys: user ? `${user.username},@${user.username}` : '',
    push: 'mention',
    push_status: 'online',
    first_name: String(Boolean(user?.first_name)),
  };
}
