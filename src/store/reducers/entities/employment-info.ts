import { combine, keyReducer } from '@/store/reducers/create';
import type { EmploymentInfoState } from '@/store/state';

export const employmentInfo = combine<EmploymentInfoState>({
  occupations: keyReducer<EmploymentInfoState['occupations']>([], {}),
  industries: keyReducer<EmploymentInfoState['industries']>([], {}),
});
