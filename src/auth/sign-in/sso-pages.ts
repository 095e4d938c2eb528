import { ViewTypes } from '@/client/constants/views';
import { isRecord } from '@/platform/common';

/** Where the server's sign-in begins and where it ends. */
const PAGES = new Map<string, { start: string; completionPath: string }>([
  [ViewTypes.GITLAB, { start: '/oauth/gitlab/mobile_login', completionPath: '/signup/gitlab/complete' }],
  [ViewTypes.SAML, { start: '/login/sso/saml?action=mobile', completionPath: '/login/sso/saml' }],
  [ViewTypes.OFFICE365, { start: '/oauth/office365/mobile_login', completionPath: '/signup/office365/complete' }],
]);

export function getSsoPages(serverUrl: string, ssoType: string): { loginUrl: string; completionPath: string } {
  const pages = PAGES.get(ssoType);
  if (!pages) throw new Error(`There is no sign-in page for ${ssoType}`);
  return { loginUrl: serverUrl + pages.start, completionPath: pages.completionPath };
}

/** The pages of this identity provider do not fit a phone by themselves. */
const PROVIDER_DOMAIN = 'onelogin.com';

export const needsLayout = (url: URL | null): boolean => `.${url?.hostname}`.endsWith(`.${PROVIDER_DOMAIN}`);

export const LAYOUT_SCRIPT = `(function () {
  var page = document.getElementById('login-page');
  var body = document.getElementById('body-main');
  var submit = document.getElementById('user_submit');
  function fit() {
    if (body) body.setAttribute('style', 'height: auto; padding: 10px 0;');
  }
  function fitAgain() {
    fit();
    submit.removeEventListener('click', fitAgain);
  }
  if (page) page.setAttribute('style', 'background-repeat: repeat-y;');
  fit();
  if (submit) submit.addEventListener('click', fitAgain);
})();`;

export const SEND_BODY_TEXT = 'window.ReactNativeWebView.postMessage(document.body.textContent);';

/** The words of an error that the last page shows in place of a session. */
export function readRefusal(text: string): string | null {
  try {
    const answer: unknown = JSON.parse(text);
    if (!isRecord(answer) || !answer.id || !answer.status_code || answer.status_code === 200) return null;
    return typeof answer.message === 'string' ? answer.message : null;
  } catch {
    return null;
  }
}
