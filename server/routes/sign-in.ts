import { General } from '@/client/constants/general';
import type { UserRecord } from '@/client/records';
import { ApiError, badRequest, forbidden } from '../errors';
import { userUpdated } from '../events';
import { type Call, ok, open, type Routes } from '../http';
import { joinTeam, leaveTeam, newAccount, sessionCookies, signIn } from '../people';
import { needAddress, sendCode, takeCode } from '../services/mail';
import { isGuest, type World } from '../world';

const { VERIFY_EMAIL_PRIVATE, VERIFY_EMAIL_COMPANY } = General;
const SIGN_UP = 'sign-up';

const refuse = (id: string, message: string) => new ApiError(401, id, message);

export function needPassword(password: string): string {
  if (password.length < 8) throw badRequest('The password needs at least 8 characters.', 'local.password');
  return password;
}

function needActive(user: UserRecord): UserRecord {
  if (user.delete_at > 0) throw refuse('local.inactive', 'This account has been switched off.');
  return user;
}

/** A guest who verifies an address signs up, like somebody without any session. */
const person = (call: Call): UserRecord | undefined => (call.user && !isGuest(call.user) ? call.user : undefined);

function login(call: Call) {
  const { world, body } = call;
  const loginId = body.text('login_id').trim();
  const user = world.users.get(body.text('id')) ?? world.userNamed(loginId) ?? world.userWithEmail(loginId);
  if (!user) throw refuse('store.sql_user.get_for_login.app_error', 'There is no account with this name.');
  if (!world.checkPassword(user.id, body.text('password'))) {
    throw refuse('api.user.check_user_password.invalid.app_error', 'The password is not correct.');
  }
  const code = world.mfaCodes.get(user.id);
  if (code !== undefined && body.text('token') !== code) {
    throw refuse('mfa.validate_token.authenticate.app_error', 'Please enter the code of your authenticator app.');
  }
  return signIn(call, needActive(user), body.text('device_id'));
}

function requestCode(call: Call) {
  const { world, body } = call;
  const email = needAddress(body.text('email'));
  const owner = world.userWithEmail(email);
  const me = person(call);
  if (owner && owner.id !== me?.id && world.hasPassword(owner.id)) {
    throw badRequest('Another account uses this address.', 'local.email_taken');
  }
  // A code that is sent again, without a type, is for the same purpose as the one before.
  const before = world.codes.get(email);
  const type = body.text('type') || (before?.user_id === me?.id && before?.kind) || VERIFY_EMAIL_COMPANY;
  sendCode(world, email, 'verify', me ? type : SIGN_UP, me?.id);
  return ok;
}

function verify(call: Call) {
  const { world, body } = call;
  const email = needAddress(body.text('email'));
  const me = person(call);
  const kinds = me ? [VERIFY_EMAIL_PRIVATE, VERIFY_EMAIL_COMPANY] : [SIGN_UP];
  if (me && world.codes.get(email)?.user_id !== me.id) throw badRequest('The code is wrong.', 'local.code');
  const { kind } = takeCode(world, email, body.text('token'), kinds);
  if (!me) return signIn(call, world.userWithEmail(email) ?? newAccount(call, email));
  if (kind === VERIFY_EMAIL_PRIVATE) me.email = email;
  else setCompany(call, me, email);
  world.touch(me);
  call.emit(userUpdated(me));
  return me;
}

const companyOf = (world: World, email: string) => {
  const team = world.teamNamed(/@([^.]+)\.example$/.exec(email)?.[1] ?? '');
  return team?.type === General.COMPANY_TEAM ? team : undefined;
};

function setCompany(call: Call, me: UserRecord, email: string): void {
  const company = companyOf(call.world, email);
  me.company_email = email;
  me.is_unknown_domain = !company;
  me.is_verified = company !== undefined;
  if (!company) return;
  const { team_id: earlier } = me.props;
  if (earlier && earlier !== company.id) leaveTeam(call, earlier, me);
  me.props = { ...me.props, team_id: company.id, team_name: company.display_name };
  joinTeam(call, company.id, me);
}

function resetPassword({ world, body }: Call) {
  const email = needAddress(body.text('email'));
  const password = needPassword(body.text('new_password'));
  const { user_id } = takeCode(world, email, body.text('token'), ['password']);
  world.setPassword(user_id, password);
  return ok;
}

export const signInRoutes: Routes = {
  'POST /users/login': open(login),
  'POST /users/logout': open((call) => {
    if (call.session) call.world.sessions.delete(call.session.token);
    call.headers['Set-Cookie'] = sessionCookies('', '', 0);
    return ok;
  }),
  'POST /users/email/verify/send': open(requestCode),
  'POST /users/email/verify': open(verify),
  'POST /users': (call) => {
    if (call.world.hasPassword(call.me.id)) throw forbidden('This account has a password already.');
    call.world.setPassword(call.me.id, needPassword(call.body.text('password')));
    return call.me;
  },
  'POST /users/password/reset/send': open(({ world, body }) => {
    const email = needAddress(body.text('email'));
    const user = world.userWithEmail(email);
    // The answer does not tell whether the account exists.
    if (user) sendCode(world, email, 'password', '', user.id);
    return ok;
  }),
  'POST /users/password/reset': open(resetPassword),
  'GET /terms_of_service': ({ world }) => world.terms,
  'POST /users/{user}/terms_of_service': ({ world, me, body }) => {
    if (body.text('termsOfServiceId') !== world.terms.id) throw badRequest('These terms do not exist.');
    const accepted = body.flag('accepted');
    me.terms_of_service_id = accepted ? world.terms.id : '';
    me.terms_of_service_create_at = accepted ? world.now() : 0;
    world.touch(me);
    return ok;
  },
};

/** Signs in with what another provider has given. These routes lie outside of the API. */
export const socialRoutes: Routes = {
  'POST /oauth/:service/mobile_login': open((call, service = '') => {
    const { world, body } = call;
    const credential = body.text('access_token') || body.text('auth_code');
    const name = /^local-(.+)$/.exec(credential)?.[1] ?? '';
    const known = world.userNamed(name);
    if (!['google', 'facebook', 'apple'].includes(service) || (name !== 'new' && !known)) {
      throw badRequest('The other service does not know you.', 'local.credential');
    }
    const user = known ?? newAccount(call, `new${world.nextAccount}@post.example`);
    return signIn(call, needActive(user), body.text('device_id'));
  }),
};
