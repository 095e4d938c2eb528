const MOST_SHOWN = 100;

export const formatUnreadCount = (count: number): string => (count > MOST_SHOWN ? `${MOST_SHOWN}+` : String(count));
