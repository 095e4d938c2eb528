// Loaded as one, they keep what they share to themselves. It would otherwise be among what every start loads.
export { EmploymentInfoQuestionnare } from '@/auth/employment/EmploymentInfoQuestionnare';
export { ForgotPassword } from '@/auth/sign-in/ForgotPassword';
export { Signup } from '@/auth/sign-up/Signup';
export { VerifyEmailCodeEntry } from '@/auth/verification/VerifyEmailCodeEntry';
export { VerifyEmailSubmit } from '@/auth/verification/VerifyEmailSubmit';
