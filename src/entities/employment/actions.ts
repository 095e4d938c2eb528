import { EmploymentInfoTypes } from '@/client/action-types/users';
import { Client4 } from '@/client/client4';
import { onlyLog, request } from '@/entities/request';

export const getIndustries = () =>
  request({
    call: () => Client4.getIndustries(),
    store: (industries) => ({ type: EmploymentInfoTypes.RECEIVED_INDUSTRIES, data: industries }),
    fail: onlyLog,
  });

export const getOccupations = () =>
  request({
    call: () => Client4.getOccupations(),
    store: (occupations) => ({ type: EmploymentInfoTypes.RECEIVED_OCCUPATIONS, data: occupations }),
    fail: onlyLog,
  });
