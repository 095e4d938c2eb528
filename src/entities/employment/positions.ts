const names = {
  c_level: 'C-Level Employee',
  mid_level: 'Mid-Level Employee',
  entry_level: 'Entry-Level Employee',
  part_time: 'Part-Time Employee',
};

/** The answers to the last question about a user's work. Every start loads them, but not the long lists of the others. */
export const POSITIONS = Object.entries(names).map(([key, name], id) => ({
  id,
  key,
  name,
  nameId: `mobile.employment_info.position.${key}`,
}));
