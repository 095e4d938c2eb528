import { EmploymentInfoTypes, UserTypes } from '@/client/action-types/users';
import type { Industry, Occupation } from '@/client/records';
import type { LoginBundle } from '@/store/login-bundle';
import { combine, keyReducer, type With } from '@/store/reducers/create';
import type { EmploymentInfoState } from '@/store/state';

type Login = With<{ data: LoginBundle }>;

export const employmentInfo = combine<EmploymentInfoState>({
  occupations: keyReducer<Occupation[]>([], {
    [EmploymentInfoTypes.RECEIVED_OCCUPATIONS]: (_, { data }: With<{ data: Occupation[] }>) => data,
    [UserTypes.LOGIN]: (_, { data }: Login) => data.occupations,
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  }),
  industries: keyReducer<Industry[]>([], {
    [EmploymentInfoTypes.RECEIVED_INDUSTRIES]: (_, { data }: With<{ data: Industry[] }>) => data,
    [UserTypes.LOGIN]: (_, { data }: Login) => data.industries,
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  }),
});
