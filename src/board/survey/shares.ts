import type { Dict } from '@/client/records';

/** The share of each choice in whole percent, the largest first. The server also sends numbers as texts. */
export function getShares(counts: Dict<number | string>): { choice: string; percent: number }[] {
  const choices = Object.entries(counts).map(([choice, count]) => ({ choice, count: Number(count) || 0 }));
  const total = choices.reduce((sum, { count }) => sum + count, 0);
  return choices
    .sort((a, b) => b.count - a.count)
    .map(({ choice, count }) => ({ choice, percent: total ? Math.round((count / total) * 100) : 0 }));
}
