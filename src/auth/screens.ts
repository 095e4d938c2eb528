/** The screens of this room by the names under which navigation opens them. */
export const authScreens = {
  SelectServer: async () => (await import('@/auth/welcome/first-screens')).SelectServer,
  Welcome: async () => (await import('@/auth/welcome/first-screens')).Welcome,
  CreateAccount: async () => (await import('@/auth/sign-up/CreateAccount')).CreateAccount,
  Login: async () => (await import('@/auth/sign-in/Login')).Login,
  LoginOptions: async () => (await import('@/auth/sign-in/LoginOptions')).LoginOptions,
  MFA: async () => (await import('@/auth/sign-in/MFA')).MFA,
  SSO: async () => (await import('@/auth/sign-in/SSO')).SSO,
  ForgotPassword: undefined,
  VerifyEmailSubmit: undefined,
  VerifyEmailCodeEntry: undefined,
  Signup: undefined,
  AvatarList: undefined,
  EmploymentInfoQuestionnare: undefined,
  TermsOfService: undefined,
  ErrorTeamsList: undefined,
};
