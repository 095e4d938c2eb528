import type { screens } from '@/app/screens';

type IsThere<Name extends keyof typeof screens> = (typeof screens)[Name] extends undefined ? false : true;

type Missing =
  | 'ChannelInfo'
  | 'CompanyBoard'
  | 'CompanyProfile'
  | 'EditProfile'
  | 'LongPost'
  | 'PostOptions'
  | 'Topic'
  | 'UserProfile'
  | 'VerifyEmailSubmit';

/** What opens a screen that is still missing is not drawn. Once the screen is there, the type check asks for it here. */
export const isThere: { readonly [Name in Missing]: IsThere<Name> } = {
  ChannelInfo: false,
  CompanyBoard: false,
  CompanyProfile: false,
  EditProfile: false,
  LongPost: false,
  PostOptions: false,
  Topic: false,
  UserProfile: false,
  VerifyEmailSubmit: false,
};
