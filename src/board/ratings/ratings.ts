import { General } from '@/client/constants/general';
import type { Votes } from '@/client/records';
import type { MessageId } from '@/i18n/formatter';

export type CriterionId = keyof Votes;
export type Criterion = { id: CriterionId; titleId: MessageId; descriptionId: MessageId; index: number };

/** What companies are rated by, in the order in which it is asked. */
export const RATING_CRITERIA: Readonly<Record<CriterionId, Criterion>> = {
  career_vote: {
    id: 'career_vote',
    titleId: 'mobile.routes.review.form.career_vote',
    descriptionId: 'mobile.routes.review.form.description.career_vote',
    index: 1,
  },
  work_vote: {
    id: 'work_vote',
    titleId: 'mobile.routes.review.form.work_vote',
    descriptionId: 'mobile.routes.review.form.description.work_vote',
    index: 2,
  },
  benefit_vote: {
    id: 'benefit_vote',
    titleId: 'mobile.routes.review.form.benefit_vote',
    descriptionId: 'mobile.routes.review.form.description.benefit_vote',
    index: 3,
  },
  culture_vote: {
    id: 'culture_vote',
    titleId: 'mobile.routes.review.form.culture_vote',
    descriptionId: 'mobile.routes.review.form.description.culture_vote',
    index: 4,
  },
  management_vote: {
    id: 'management_vote',
    titleId: 'mobile.routes.review.form.management_vote',
    descriptionId: 'mobile.routes.review.form.description.management_vote',
    index: 5,
  },
};

export const CRITERIA: readonly Criterion[] = Object.values(RATING_CRITERIA);

/** The mean of the five votes; votes that are missing count for nothing. */
export function getAveragePoint(votes: Partial<Votes> | null | undefined): number {
  const given = CRITERIA.map(({ id }) => votes?.[id]).filter((vote) => typeof vote === 'number');
  return given.reduce((sum, vote) => sum + vote, 0) / CRITERIA.length;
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
