import { EmploymentInfoTypes, UserTypes } from '@/client/action-types/users';
import type { Industry, Occupation } from '@/client/records';
import { combine, keyReducer } from '@/store/reducers/create';
import type { EmploymentInfoState } from '@/store/state';

export const employmentInfo = combine<EmploymentInfoState>({
  occupations: keyReducer<Occupation[]>([], {
    [EmploymentInfoTypes.RECEIVED_OCCUPATIONS]: (_, { data }) => data,
    [UserTypes.LOGIN]: (_, { data }) => data.occupations,
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  }),
  industries: keyReducer<Industry[]>([], {
    [EmploymentInfoTypes.RECEIVED_INDUSTRIES]: (_, { data }) => data,
    [UserTypes.LOGIN]: (_, { data }) => data.industries,
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  }),
});
