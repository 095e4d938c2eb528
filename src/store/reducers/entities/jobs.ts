import { JobTypes } from '@/client/action-types/admin';
import type { Dict } from '@/client/records';
import { combine, keyReducer } from '@/store/reducers/create';
import { put, putAll } from '@/store/reducers/maps';
import type { JobRecord, JobsState } from '@/store/state';

export const jobs = combine<JobsState>({
  jobs: keyReducer<Dict<JobRecord>>(
    {},
    {
      [JobTypes.RECEIVED_JOB]: (state, { data }) => put(state, data.id, data),
      [JobTypes.RECEIVED_JOBS]: (state, { data }) => putAll(state, data, (job) => job.id),
    },
  ),
  jobsByTypeList: keyReducer<Dict<JobRecord[]>>(
    {},
    {
      // A list holds jobs of one type, which the first of them names.
      [JobTypes.RECEIVED_JOBS_BY_TYPE]: (state, { data }) => (data[0] ? put(state, data[0].type, data) : state),
    },
  ),
});
