import { combine, keyReducer } from '@/store/reducers/create';
import type { JobsState } from '@/store/state';

export const jobs = combine<JobsState>({
  jobs: keyReducer<JobsState['jobs']>({}, {}),
  jobsByTypeList: keyReducer<JobsState['jobsByTypeList']>({}, {}),
});
