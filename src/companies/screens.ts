/** The screens of this room by the names under which navigation opens them. */
export const companiesScreens = {
  CompanyProfile: undefined,
  CompanyBoard: undefined,
  Topic: async () => (await import('@/companies/Topic')).Topic,
  CompanyList: undefined,
  RateCompany: undefined,
  FormerEmployeeForm: undefined,
  JobBoard: async () => (await import('@/companies/JobBoard')).JobBoard,
};
