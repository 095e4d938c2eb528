import { ViewTypes } from '@/client/constants/views';
import type { ClientConfig } from '@/client/records';
import { AppConfig } from '@/config';
import type { MessageId } from '@/i18n/formatter';

export type LoginOption = {
  key: string;
  shown: boolean;
  /** The page on the server that signs in this way; without one it is the app's own form. */
  ssoType?: string;
  background: string;
  border?: string;
  color: string;
  /** A text of the server, or a message. */
  label?: string;
  labelId?: MessageId;
  hasLogo?: boolean;
};

const BLUE = '#2389d7';

/** The ways to sign in that the server knows, in the order and the colours in which they are offered. */
export function getLoginOptions(config: ClientConfig): LoginOption[] {
  const isOn = (...keys: string[]) => keys.some((key) => config[key] === 'true');
  const colors = (name: string, background = BLUE) => ({
    background: config[`${name}LoginButtonColor`] || background,
    border: config[`${name}LoginButtonBorderColor`],
    color: config[`${name}LoginButtonTextColor`] || 'white',
  });
  const options: LoginOption[] = [
    {
      key: 'email',
      shown: !AppConfig.HideEmailLoginExperimental && isOn('EnableSignInWithEmail', 'EnableSignInWithUsername'),
      ...colors('Email'),
      labelId: 'signup.email',
    },
    {
      key: 'ldap',
      shown: !AppConfig.HideLDAPLoginExperimental && isOn('EnableLdap'),
      ...colors('LDAP'),
      label: config.LdapLoginFieldName,
      labelId: 'login.ldapUsernameLower',
    },
    {
      key: 'gitlab',
      shown: !AppConfig.HideGitLabLoginExperimental && isOn('EnableSignUpWithGitLab'),
      ssoType: ViewTypes.GITLAB,
      background: '#548',
      color: 'white',
      label: 'GitLab',
      hasLogo: true,
    },
    {
      key: 'saml',
      shown: !AppConfig.HideSAMLLoginExperimental && isOn('EnableSaml'),
      ssoType: ViewTypes.SAML,
      ...colors('Saml', '#34a28b'),
      label: config.SamlLoginButtonText,
    },
    {
      key: 'o365',
      shown: !AppConfig.HideO365LoginExperimental && isOn('EnableSignUpWithOffice365'),
      ssoType: ViewTypes.OFFICE365,
      ...colors('Email'),
      labelId: 'signup.office365',
    },
  ];
  return options.filter(({ shown }) => shown);
}
