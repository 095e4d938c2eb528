import type { Industry, Occupation } from '@/client/records';

// Ids come as numbers or as texts, depending on the server.

const findById = <T extends { id: number }>(id: number, records: readonly T[]): T | undefined =>
  records.find((record) => Number(record.id) === id);

export const filterUserCurrentIndustry = (industryId: number, industries: readonly Industry[]): Industry | undefined =>
  findById(industryId, industries);
export const filterUserCurrentOccupation = (
  occupationId: number,
  occupations: readonly Occupation[],
): Occupation | undefined => findById(occupationId, occupations);
