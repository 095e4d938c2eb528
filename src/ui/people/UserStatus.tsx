import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { Theme } from '@/entities/preferences/theme';
import { getStatusForUserId } from '@/entities/users/selectors';
import type { MessageId } from '@/i18n/formatter';
import type { StoreState } from '@/store/state';
import {
  ArchiveIcon,
  AwayAvatar,
  AwayIcon,
  DndAvatar,
  DndIcon,
  OfflineAvatar,
  OfflineIcon,
  OnlineAvatar,
  OnlineIcon,
} from '@/ui/people/status-icons';
import { changeOpacity } from '@/ui/theme/theme';

type Look = { text: MessageId; Icon: typeof OnlineIcon; Avatar: typeof OnlineIcon; color: (theme: Theme) => string };

const muted = ({ colors }: Theme) => changeOpacity(colors.textHighlighted, 0.3);
const OFFLINE: Look = { text: 'mobile.set_status.offline', Icon: OfflineIcon, Avatar: OfflineAvatar, color: muted };

const LOOKS = new Map<string, Look>([
  [
    'online',
    {
      text: 'mobile.set_status.online',
      Icon: OnlineIcon,
      Avatar: OnlineAvatar,
      color: ({ colors }) => colors.statePositive,
    },
  ],
  [
    'away',
    { text: 'mobile.set_status.away', Icon: AwayIcon, Avatar: AwayAvatar, color: ({ colors }) => colors.stateAlert },
  ],
  [
    'dnd',
    { text: 'mobile.set_status.dnd', Icon: DndIcon, Avatar: DndAvatar, color: ({ colors }) => colors.stateNegative },
  ],
  ['ooo', { text: 'status_dropdown.set_ooo', Icon: ArchiveIcon, Avatar: ArchiveIcon, color: muted }],
]);

/** What the sign says in words. */
export const getStatusText = (status: string): MessageId => (LOOKS.get(status) ?? OFFLINE).text;

export type UserStatusProps = {
  userId?: string;
  /** In place of the user's status in the store. */
  status?: string;
  /** Draws a small person with the sign. */
  isAvatar?: boolean;
  size?: number;
};

export function UserStatus({ userId = '', status, isAvatar = false, size = 6 }: UserStatusProps) {
  const theme = useSelector(getTheme);
  const stored = useSelector((state: StoreState) => getStatusForUserId(state, userId));
  return <StatusSign status={status || stored || ''} isAvatar={isAvatar} size={size} theme={theme} />;
}

type StatusSignProps = { status: string; theme: Theme; size: number; isAvatar?: boolean };

/** The same for whoever has read the status already. */
export function StatusSign({ status, theme, size, isAvatar = false }: StatusSignProps) {
  const { Icon, Avatar, color } = LOOKS.get(status) ?? OFFLINE;
  const Shape = isAvatar ? Avatar : Icon;
  return <Shape width={size} height={size} color={color(theme)} />;
}
