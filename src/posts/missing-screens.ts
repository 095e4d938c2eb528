import type { screens } from '@/app/screens';

type IsThere<Name extends keyof typeof screens> = (typeof screens)[Name] extends undefined ? false : true;

/** What opens a screen that is still missing is not drawn. Once the screen is there, the type check asks for it here. */
export const isThere: { readonly [Name in 'LongPost' | 'PostOptions']: IsThere<Name> } = {
  LongPost: false,
  PostOptions: false,
};
