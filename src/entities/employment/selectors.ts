import { createSelector } from 'reselect';
import type { Industry, Occupation } from '@/client/records';
import { getCurrentUser } from '@/entities/base';
import { filterUserCurrentIndustry, filterUserCurrentOccupation } from '@/entities/employment/helpers';
import type { StoreState } from '@/store/state';

/** Industries below this id stand only in older profiles. */
const FIRST_NEW_INDUSTRY = 100;

export const getIndustries = (state: StoreState): Industry[] => state.entities.employmentInfo.industries;
export const getOccupations = (state: StoreState): Occupation[] => state.entities.employmentInfo.occupations;

export const getNewIndustries = createSelector([getIndustries], (industries) =>
  industries.filter(({ id }) => Number(id) >= FIRST_NEW_INDUSTRY),
);

/** The occupations of each new industry, by its id. */
export const getNewOccupations = createSelector(
  [getNewIndustries, getOccupations],
  (industries, occupations): Record<number, Occupation[]> =>
    Object.fromEntries(industries.map(({ id }) => [id, occupations.filter(({ industry_id }) => industry_id === id)])),
);

/** Null for a user who has named none. */
export const getCurrentUserIndustryName = (state: StoreState): string | null | undefined => {
  const id = getCurrentUser(state)?.industry_id;
  return id === undefined || id === null ? null : filterUserCurrentIndustry(id, getIndustries(state))?.display_name;
};
export const getCurrentUserOccupationName = (state: StoreState): string | null | undefined => {
  const id = getCurrentUser(state)?.occupation_id;
  return id === undefined || id === null ? null : filterUserCurrentOccupation(id, getOccupations(state))?.display_name;
};
