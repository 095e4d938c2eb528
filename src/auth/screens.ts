/** The screens of this room by the names under which navigation opens them. */
export const authScreens = {
  SelectServer: async () => (await import('@/auth/welcome/first-screens')).SelectServer,
  Welcome: async () => (await import('@/auth/welcome/first-screens')).Welcome,
  CreateAccount: async () => (await import('@/auth/joining-screens')).CreateAccount,
  Login: async () => (await import('@/auth/joining-screens')).Login,
  LoginOptions: async () => (await import('@/auth/joining-screens')).LoginOptions,
  MFA: async () => (await import('@/auth/joining-screens')).MFA,
  SSO: async () => (await import('@/auth/sign-in/SSO')).SSO,
  ForgotPassword: async () => (await import('@/auth/joining-screens')).ForgotPassword,
  VerifyEmailSubmit: async () => (await import('@/auth/joining-screens')).VerifyEmailSubmit,
  VerifyEmailCodeEntry: async () => (await import('@/auth/joining-screens')).VerifyEmailCodeEntry,
  Signup: async () => (await import('@/auth/joining-screens')).Signup,
  AvatarList: async () => (await import('@/auth/sign-up/AvatarList')).AvatarList,
  EmploymentInfoQuestionnare: async () => (await import('@/auth/joining-screens')).EmploymentInfoQuestionnare,
  TermsOfService: async () => (await import('@/auth/terms/TermsOfService')).TermsOfService,
  ErrorTeamsList: async () => (await import('@/auth/sign-in/ErrorTeamsList')).ErrorTeamsList,
};
