import { badRequest } from '../errors';
import type { World } from '../world';

const SUBJECTS: Record<string, string> = {
  verify: 'Your code for Brevlo',
  password: 'Your code for a new password',
  invite: 'You are invited to Brevlo',
};

export const isAddress = (text: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text);

export function needAddress(text: string): string {
  const address = text.trim().toLowerCase();
  if (!isAddress(address)) throw badRequest('Please enter a valid e-mail address.', 'local.email');
  return address;
}

/** Nothing leaves this machine: mail is printed, and kept for the tests. */
export function sendMail(world: World, to: string, kind: string, code = ''): void {
  const subject = SUBJECTS[kind] ?? kind;
  world.mails.unshift({ to, kind, code, subject, at: world.now() });
  console.error(`Mail to ${to}: ${subject}${code && ` ${code}`}`);
}

/** Mails a fresh code, which takes the place of every earlier one of that address. */
export function sendCode(world: World, to: string, kind: 'verify' | 'password', type = '', userId = ''): void {
  const code = String(world.nextCode);
  world.nextCode += 1;
  world.codes.set(to, { code, kind: type || kind, user_id: userId });
  sendMail(world, to, kind, code);
}

/** Takes a code that can be used only once. A wrong guess leaves it as it is. */
export function takeCode(world: World, address: string, code: string, kinds: string[]) {
  const known = world.codes.get(address);
  if (!known || known.code !== code || !kinds.includes(known.kind)) {
    throw badRequest('The code is wrong or has expired.', 'local.code');
  }
  world.codes.delete(address);
  return known;
}
