import { General } from '@/client/constants/general';
import type { Industry, Occupation, UserRecord } from '@/client/records';
import { isEmail } from '@/common/email';
import { profileListToMap } from '@/common/list-maps';
import { POSITIONS } from '@/entities/employment/positions';
import { compareTexts } from '@/entities/general/collation';
import { rolesIncludePermission } from '@/entities/roles/helpers';

export { profileListToMap };

type MaybeUser = UserRecord | null | undefined;
type Translate = (id: string, defaultMessage: string) => string;

let translate: Translate | null = null;

/** Gives texts that are made outside the screens their translation. */
export function setLocalizeFunction(localize: Translate | null): void {
  translate = localize;
}

export const localizeMessage = (id: string, defaultMessage: string): string =>
  translate ? translate(id, defaultMessage) : defaultMessage;

// --- Names -------------------------------------------------------------------

export const getFullName = (user: Pick<UserRecord, 'first_name' | 'last_name'>): string =>
  [user.first_name, user.last_name].filter(Boolean).join(' ');

/** The name of a user as the setting wants it. Without a user it is "Someone", or "" without the fallback. */
export function displayUsername(user: MaybeUser, teammateNameDisplay: string, withFallback = true): string {
  if (!user) return withFallback ? localizeMessage('channel_loader.someone', 'Someone') : '';
  const { SHOW_NICKNAME_FULLNAME, SHOW_FULLNAME } = General.TEAMMATE_NAME_DISPLAY;
  let name = '';
  if (teammateNameDisplay === SHOW_NICKNAME_FULLNAME) name = user.nickname || getFullName(user);
  else if (teammateNameDisplay === SHOW_FULLNAME) name = getFullName(user);
  // A record in the store can lack its name until the whole of it has been loaded.
  return name.trim() ? name : (user.username ?? '');
}

// --- Lists -------------------------------------------------------------------

export const sortByUsername = (a: UserRecord, b: UserRecord): number =>
  compareTexts(undefined, a.username ?? '', b.username ?? '');

/** Takes the last entry of a user out of the given list itself. */
export function removeUserFromList(userId: string, users: UserRecord[]): UserRecord[] {
  const index = users.findLastIndex(({ id }) => id === userId);
  if (index >= 0) users.splice(index, 1);
  return users;
}

/** The text and its ends after each separator, with the separator and without. */
export function getSuggestionsSplitBy(term: string, separator: string): string[] {
  const pieces = term.split(separator);
  const tails = pieces.map((_, index) => pieces.slice(index).join(separator));
  if (separator === ' ') return tails;
  return tails.flatMap((tail, index) => (index === 0 ? [tail] : [separator + tail, tail]));
}

export const getSuggestionsSplitByMultiple = (term: string, separators: readonly string[]): string[] => [
  ...new Set(separators.flatMap((separator) => getSuggestionsSplitBy(term, separator))),
];

function searchKeys(user: UserRecord): string[] {
  const [username, first, last, nickname, email] = [
    user.username,
    user.first_name,
    user.last_name,
    user.nickname,
    user.email,
  ].map((text) => (text ?? '').toLowerCase());
  return [
    ...getSuggestionsSplitByMultiple(username ?? '', General.AUTOCOMPLETE_SPLIT_CHARACTERS),
    first ?? '',
    last ?? '',
    `${first} ${last}`,
    nickname ?? '',
    email ?? '',
    email?.split('@')[1] ?? '',
  ].filter(Boolean);
}

/** The users of whom a name, the e-mail address or its domain begins with the term. */
export function filterProfilesMatchingTerm(users: readonly MaybeUser[], term: string): UserRecord[] {
  const wanted = term.toLowerCase().replace(/^@/, '');
  return users.filter((user): user is UserRecord =>
    Boolean(user && searchKeys(user).some((key) => key.startsWith(wanted))),
  );
}

// --- What a record tells of its user -----------------------------------------

const isSet = (value: number | null | undefined): value is number => value !== undefined && value !== null;

export const isInRole = (roles: string | undefined, role: string): boolean =>
  Boolean(roles && rolesIncludePermission(roles, role));
export const isGuest = (user: MaybeUser): boolean => isInRole(user?.roles, General.SYSTEM_GUEST_ROLE);
/** Whether the user has chosen a picture. */
export const hasCreatedProfile = (user: MaybeUser): boolean => Boolean(user?.picture_path);
/** Whether the user is known to work for a company. */
export const isVerifiedUser = (user: MaybeUser): boolean => Boolean(user?.is_verified);
export const isUnknownDomain = (user: MaybeUser): boolean => Boolean(user?.is_unknown_domain);

/** Whether the user has answered all questions about work; industries below 100 are from older profiles. */
export const hasEmploymentInfo = (user: MaybeUser): boolean =>
  isSet(user?.occupation_id) && isSet(user.position_id) && Number(user.industry_id) >= 100;

const nameOf = (id: number | undefined, records: readonly (Industry | Occupation)[]): string | null | undefined =>
  isSet(id) ? records.find((record) => record.id === id)?.display_name : null;

export const getIndustryName = (user: MaybeUser, industries: readonly Industry[] = []): string | null | undefined =>
  nameOf(user?.industry_id, industries);
export const getOccupationName = (
  user: MaybeUser,
  occupations: readonly Occupation[] = [],
): string | null | undefined => nameOf(user?.occupation_id, occupations);
/** The id of the message that names the user's position. */
export const getPositionNameId = (user: MaybeUser): string | null =>
  POSITIONS.find(({ id }) => id === user?.position_id)?.nameId ?? null;

export const isUserEmailsCompleted = (user: MaybeUser): boolean =>
  isEmail(user?.email) && isEmail(user?.company_email) && user?.email !== user?.company_email;
export const isUserRegisteredByPrivateEmail = (user: MaybeUser): boolean =>
  Boolean(user && !isEmail(user.company_email) && user.company_email !== user.email);
export const isUserRegisteredByCompanyEmail = (user: MaybeUser): boolean =>
  Boolean(user && user.email === user.company_email);

/** Whether the numeric status of the record is 0, that of an account that is not a full one yet. */
export const isTemporaryUser = (user: (UserRecord & { status?: number }) | null | undefined): boolean =>
  user?.status === 0;
