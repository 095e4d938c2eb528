import { General } from '@/client/constants/general';
import type { Votes } from '@/client/records';
import type { MessageId } from '@/i18n/formatter';

export type CriterionId = keyof Votes;

const CRITERION_IDS = ['career_vote', 'work_vote', 'benefit_vote', 'culture_vote', 'management_vote'] as const;

/** What companies are rated by, in the order in which it is asked. */
export const RATING_CRITERIA = CRITERION_IDS.map((id) => ({
  id,
  titleId: `mobile.routes.review.form.${id}` as const,
  descriptionId: `mobile.routes.review.form.description.${id}` as const,
}));

/** The mean of the five votes; votes that are missing count for nothing. */
export function getAveragePoint(votes: Partial<Votes> | null | undefined): number {
  const given = RATING_CRITERIA.map(({ id }) => votes?.[id]).filter((vote) => typeof vote === 'number');
  return given.reduce((sum, vote) => sum + vote, 0) / RATING_CRITERIA.length;
}

/** Whole numbers as they are, others with one decimal. */
export function formatPoint(value: number | undefined): string {
  if (typeof value !== 'number') return '~';
  const text = String(value);
  return text.length <= 2 ? text : (Math.round(value * 10) / 10).toFixed(1);
}

/** What somebody who has written a review has to do with the company. */
export function getEmployeeTypeId(type: unknown): MessageId {
  const { CURRENT_EMPLOYEE, FORMER_EMPLOYEE } = General.EMPLOYEE_TYPE;
  if (type === CURRENT_EMPLOYEE) return 'company.employee_type.current';
  return type === FORMER_EMPLOYEE ? 'company.employee_type.former' : 'company.employee_type.unverified';
}
