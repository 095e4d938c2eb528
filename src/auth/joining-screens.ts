// Loaded as one, they keep what they share to themselves. It would otherwise be among what every start loads.
export { EmploymentInfoQuestionnare } from '@/auth/employment/EmploymentInfoQuestionnare';
export { ForgotPassword } from '@/auth/sign-in/ForgotPassword';
export { Login } from '@/auth/sign-in/Login';
export { LoginOptions } from '@/auth/sign-in/LoginOptions';
export { MFA } from '@/auth/sign-in/MFA';
export { CreateAccount } from '@/auth/sign-up/CreateAccount';
export { Signup } from '@/auth/sign-up/Signup';
export { VerifyEmailCodeEntry } from '@/auth/verification/VerifyEmailCodeEntry';
export { VerifyEmailSubmit } from '@/auth/verification/VerifyEmailSubmit';
