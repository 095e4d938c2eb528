/** The screens of this room by the names under which navigation opens them. */
export const companiesScreens = {
  CompanyProfile: async () => (await import('@/companies/CompanyProfile')).CompanyProfile,
  CompanyBoard: async () => (await import('@/companies/CompanyBoard')).CompanyBoard,
  Topic: async () => (await import('@/companies/Topic')).Topic,
  CompanyList: async () => (await import('@/companies/CompanyList')).CompanyList,
  RateCompany: async () => (await import('@/companies/rating/RateCompany')).RateCompany,
  FormerEmployeeForm: async () => (await import('@/companies/rating/FormerEmployeeForm')).FormerEmployeeForm,
  JobBoard: async () => (await import('@/companies/JobBoard')).JobBoard,
};
