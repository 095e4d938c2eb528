import { Client4 } from '@/client/client4';

const WORDS =
  'api v4 users teams scheme name members channels posts reactions commands files preferences hooks incoming outgoing ' +
  'oauth apps emoji brand image data_retention jobs plugins roles system timezones schemes redirect_location patch mfa ' +
  'password reset send active verify terms_of_service login logout ids usernames me username email default sessions ' +
  'revoke all audits device status search switch authorized authorize deauthorize tokens disable enable exists unread ' +
  'invite batch stats import schemeRoles direct group convert view search_autocomplete thread info flagged pinned pin ' +
  'unpin opengraph actions thumbnail preview link delete logs ping config client websocket webrtc token regen_token ' +
  'autocomplete execute regen_secret policy type cancel reload environment s3_test file caches invalidate database ' +
  'recycle compliance reports cluster ldap test sync saml certificate public private idp elasticsearch purge_indexes ' +
  'analytics old webapp fake';

const words = new Set(WORDS.split(' '));

/** The route of a request without anything that names a person, a channel or a message. */
export function cleanUrlForLogging(url: string): string {
  const [path = '', ...query] = url.slice(Client4.getUrl().length).split('?');
  const cleaned = path
    .split('/')
    .map((segment) => (segment === '' || words.has(segment) ? segment : '<filtered>'))
    .join('/');
  return query.length ? `${cleaned}?<filtered>` : cleaned;
}
