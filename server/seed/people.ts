/*
 * Creates the accounts of the seed: the named people from the texts and a crowd of numbered
 * members. Each account starts from common defaults, over which its entry in special, if there is
 * one, is laid. Once all exist, nils gets his automatic reply and the crowd its statuses. Other
 * parts of the seed find these accounts again through sid with the same username, and the company
 * in their props decides later which company team they join.
 */
import { General } from '@/client/constants/general';
import type { UserRecord, UserStatus } from '@/client/records';
import { sid } from '../ids';
import { makeUser } from '../records';
import type { World } from '../world';
import { automaticReply, names, PASSWORD, teams } from './texts';

/** What sets an account apart from the others. */
const special: Record<string, Partial<UserRecord> & { company?: string; status?: UserStatus; mfa?: string }> = {
  anna: { company: 'tarnvik' },
  ben: { company: 'tarnvik', status: 'online' },
  dora: { industry_id: undefined, occupation_id: undefined, position_id: undefined },
  erik: { picture_path: '', last_picture_update: 0 },
  fay: { industry_id: 12 },
  guest: { roles: General.SYSTEM_GUEST_ROLE },
  hugo: { roles: `${General.SYSTEM_USER_ROLE} ${General.SYSTEM_ADMIN_ROLE}` },
  iris: { mfa: '654321', mfa_active: true },
  kira: { company: 'oskelle', email: 'kira@oskelle.example' },
  lars: { company_email: 'lars@faraway.example', is_unknown_domain: true },
  nils: { status: 'ooo' },
  olga: { delete_at: 1 },
  pelle: { status: 'dnd' },
  tuya: { locale: 'mn' },
  sora: { locale: 'ja' },
  newsbot: { is_bot: true },
  reviewer: { is_bot: true },
};

/**
 * The names run from member001 to member110.
 */
export const crowd = Array.from({ length: 110 }, (_, index) => `member${String(index + 1).padStart(3, '0')}`);

function seedUser(world: World, username: string, start: number): UserRecord {
  // Company, status and mfa are taken out because they are turned into other fields or stored
  // apart from the record. The rest is spread last and beats the defaults, as with the email of
  // kira.
  const { company, status, mfa, ...fields } = special[username] ?? {};
  // A member of the crowd without an entry in names is called after its number: member007 becomes
  // Member 007.
  const [first_name, last_name] = names[username] ?? ['Member', username.replace('member', '')];
  const user = makeUser(world, {
    id: sid('user', username),
    username,
    first_name,
    last_name,
    email: `${username}@post.example`,
    industry_id: 100,
    occupation_id: 1001,
    position_id: 1,
    picture_path: `users/${username}.png`,
    last_picture_update: start,
    create_at: start,
    update_at: start,
    ...(company && {
      company_email: `${username}@${company}.example`,
      is_verified: true,
      props: { team_id: sid('team', company), team_name: teams[company]?.title ?? '' },
    }),
    ...fields,
  });
  // The 1 given for olga only marks the account as deleted; a real time takes its place here.
  if (user.delete_at > 0) user.delete_at = start;
  world.addUser(user);
  // Any status but online is stored as set by hand.
  if (status) world.statuses.set(user.id, { user_id: user.id, status, manual: status !== 'online' });
  if (mfa) world.mfaCodes.set(user.id, mfa);
  if (!user.is_bot) world.setPassword(user.id, PASSWORD);
  world.startSession(user.id, '', sid('toke', username));
  return user;
}

export function seedPeople(world: World, start: number): void {
  for (const username of [...Object.keys(names), ...crowd]) {
    const user = seedUser(world, username, start);
    const category = 'language_settings';
    if (username !== 'tuya') {
      const value = username === 'sora' ? 'ja' : 'en';
      world.setPreference({ user_id: user.id, category, name: user.id, value });
    }
  }
  const nils = world.userNamed('nils');
  if (nils) {
    const reply = { auto_responder_active: 'true', auto_responder_message: automaticReply };
    nils.notify_props = { ...nils.notify_props, ...reply };
  }
  // The index counts from 0, so member001 is away and member002 offline, 55 of each.
  crowd.forEach((username, index) => {
    const user_id = sid('user', username);
    world.statuses.set(user_id, { user_id, status: index % 2 === 0 ? 'away' : 'offline', manual: false });
  });
}
