import { Stats } from '@/client/constants/stats';
import type { AnalyticsRow, AnalyticsStats } from '@/store/state';

/** Statistics by day come newest first and are drawn from the oldest on. */
const byDay = new Map<string, string>([
  ['post_counts_day', Stats.POST_PER_DAY],
  ['bot_post_counts_day', Stats.BOT_POST_PER_DAY],
  ['user_counts_with_posts_day', Stats.USERS_WITH_POSTS_PER_DAY],
]);

const byRow = new Map<string, string>([
  ['channel_open_count', Stats.TOTAL_PUBLIC_CHANNELS],
  ['channel_private_count', Stats.TOTAL_PRIVATE_GROUPS],
  ['post_count', Stats.TOTAL_POSTS],
  ['unique_user_count', Stats.TOTAL_USERS],
  ['inactive_user_count', Stats.TOTAL_INACTIVE_USERS],
  ['team_count', Stats.TOTAL_TEAMS],
  ['total_websocket_connections', Stats.TOTAL_WEBSOCKET_CONNECTIONS],
  ['total_master_db_connections', Stats.TOTAL_MASTER_DB_CONNECTIONS],
  ['total_read_db_connections', Stats.TOTAL_READ_DB_CONNECTIONS],
  ['daily_active_users', Stats.DAILY_ACTIVE_USERS],
  ['monthly_active_users', Stats.MONTHLY_ACTIVE_USERS],
  ['file_post_count', Stats.TOTAL_FILE_POSTS],
  ['hashtag_post_count', Stats.TOTAL_HASHTAG_POSTS],
  ['incoming_webhook_count', Stats.TOTAL_IHOOKS],
  ['outgoing_webhook_count', Stats.TOTAL_OHOOKS],
  ['command_count', Stats.TOTAL_COMMANDS],
  ['session_count', Stats.TOTAL_SESSIONS],
]);

/** The server's analytics rows as statistics by name; rows of other names are left out. */
export function convertAnalyticsRowsToStats(rows: AnalyticsRow[], name: string): AnalyticsStats {
  const day = byDay.get(name);
  if (day) return { [day]: [...rows].reverse() };
  const stats: AnalyticsStats = {};
  for (const row of rows) {
    const stat = byRow.get(row.name);
    if (stat) stats[stat] = row.value;
  }
  return stats;
}
