/** What the providers' kits refuse comes as a `PlatformError`; "cancelled" also stands for "already in progress". */
export interface SocialSignInModule {
  readonly google: {
    configure(options: { scopes: string[]; webClientId: string; offlineAccess: boolean }): void;
    hasPlayServices(): Promise<boolean>;
    signIn(): Promise<{ serverAuthCode: string }>;
    revoke(): Promise<void>;
    signOut(): Promise<void>;
  };
  readonly facebook: {
    logIn(permissions: string[]): Promise<{ isCancelled: boolean; declinedPermissions: string[] }>;
    accessToken(): Promise<string | null>;
  };
}

/** The credential that the next sign-in gives, or "cancelled", "missing" for a failure. */
export type NextAnswer = { credential: string } | { error: 'cancelled' | 'missing' };

export interface SocialSignInTesting {
  next(answer: NextAnswer): void;
}
