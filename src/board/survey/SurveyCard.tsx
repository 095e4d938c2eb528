import type { Theme } from '@/entities/preferences/theme';

/** The question of the day, above the feed. Nothing is drawn yet. */
export function SurveyCard(_: { theme: Theme }) {
  return null;
}
