import { createSelector } from 'reselect';
import { getGeneralChannelIds } from '@/channels/list/conversation-sections';
import { General } from '@/client/constants/general';
import type { UserRecord } from '@/client/records';
import { perSession } from '@/common/per-session';
import { getCurrentTeamId, getCurrentUserId, getUsers } from '@/entities/base';
import {
  type CompletedChannel,
  getUserIdFromChannelName,
  isDirectChannel,
  isGroupChannel,
  sortChannelsByDisplayName,
} from '@/entities/channels/helpers';
import { createPlaceholder } from '@/entities/channels/sections';
import {
  getAllChannels,
  getArchivedChannels,
  getChannelsWithUnreadSection,
  getCurrentChannel,
  getOtherChannels,
} from '@/entities/channels/selectors';
import { getConfig } from '@/entities/general/selectors';
import { getDirectShowPreferences, getTeammateNameDisplaySetting } from '@/entities/preferences/selectors';
import { displayUsername, getFullName } from '@/entities/users/helpers';
import { getProfilesInCurrentTeam, getUserIdsInChannels } from '@/entities/users/selectors';
import { t } from '@/i18n/t';
import type { StoreState } from '@/store/state';

/** A channel as a search shows it, or a person to write to, whose id it then has. */
export type SearchEntry = CompletedChannel & {
  fake?: boolean;
  isUnread?: boolean;
  username?: string;
  email?: string;
  nickname?: string;
  fullname?: string;
};

export const SECTION_TITLES = {
  unreads: t('mobile.channel_list.unreads'),
  dms: t('sidebar.direct'),
  channels: t('mobile.channel_list.channels'),
  members: t('mobile.channel_list.members'),
  nonmembers: t('mobile.channel_list.not_member'),
  archived: t('mobile.channel_list.archived'),
};
export type SectionKey = keyof typeof SECTION_TITLES;
const DEFAULT_ORDER: readonly SectionKey[] = ['unreads', 'dms', 'channels', 'members', 'nonmembers', 'archived'];

const SEARCHED = ['display_name', 'username', 'email', 'fullname', 'nickname'] as const;

export function filterChannels(entries: readonly SearchEntry[], term: string): readonly SearchEntry[] {
  if (!term) return entries;
  const wanted = term.toLowerCase();
  return entries.filter((entry) => SEARCHED.some((member) => entry[member]?.toLowerCase().includes(wanted)));
}

/** A person, as a conversation that may not have begun. */
const toPerson = (user: UserRecord, currentUserId: string, nameDisplay: string): SearchEntry => ({
  ...createPlaceholder(currentUserId, user.id),
  id: user.id,
  display_name: displayUsername(user, nameDisplay, false),
  username: user.username,
  email: user.email,
  nickname: user.nickname,
  fullname: getFullName(user),
  delete_at: user.delete_at,
});

const getPeople = createSelector([getUsers, getProfilesInCurrentTeam, getConfig], (users, inTeam, config) =>
  config.RestrictDirectMessage === General.RESTRICT_DIRECT_MESSAGE_ANY ? Object.values(users) : inTeam,
);

const last = perSession((): { sorted: readonly SearchEntry[] } => ({ sorted: [] }));

/** There may be thousands. Each letter of a search asks again, and each answer brings a few more. */
const getSortedPeople = createSelector(
  [getPeople, getCurrentUserId, getTeammateNameDisplaySetting, (_: StoreState, locale?: string) => locale],
  (people, currentUserId, nameDisplay, locale) => {
    const others = new Map(people.map((user) => [user.id, toPerson(user, currentUserId, nameDisplay)]));
    // What is nearly in order already is sorted much faster.
    const inOrder = last.current.sorted.flatMap(({ id }) => {
      const person = others.get(id);
      others.delete(id);
      return person ?? [];
    });
    last.current.sorted = [...inOrder, ...others.values()].sort((a, b) => sortChannelsByDisplayName(locale, a, b));
    return last.current.sorted;
  },
);

/** The list has it among its groups, whatever the current team. */
const getCompanyGeneral = (state: StoreState) =>
  getGeneralChannelIds(state)
    .flatMap((id) => getAllChannels(state)[id] ?? [])
    .filter(({ team_id }) => team_id !== getCurrentTeamId(state));

/** What a search for channels and people finds on the device, in sections. */
export function buildSections(
  state: StoreState,
  term: string,
  order: readonly SectionKey[] = DEFAULT_ORDER,
  locale?: string,
): { id: SectionKey; data: readonly SearchEntry[] }[] {
  const users = getUsers(state);
  const currentUserId = getCurrentUserId(state);
  const nameDisplay = getTeammateNameDisplaySetting(state);
  const mine = getChannelsWithUnreadSection(state);
  // Boards are no conversations, and their rows do not tell which one they stand for.
  const unread = (mine.unreadChannels ?? []).filter(({ type }) => type !== General.BB_CHANNEL);
  const teammateOf = ({ name }: CompletedChannel) => getUserIdFromChannelName(currentUserId, name);

  const toPeople = (ids: Iterable<string>) =>
    [...ids].flatMap((id) => (users[id] ? [toPerson(users[id], currentUserId, nameDisplay)] : []));

  /** A conversation is found by each of those who are in it. */
  const withMembers = (channel: CompletedChannel): SearchEntry => {
    if (!isDirectChannel(channel) && !isGroupChannel(channel)) return channel;
    const ids = isDirectChannel(channel)
      ? [teammateOf(channel)]
      : [...(getUserIdsInChannels(state)[channel.id] ?? [])].filter((id) => id !== currentUserId);
    const people = toPeople(ids);
    const join = (member: (typeof SEARCHED)[number]) => people.map((person) => person[member] || '').join();
    return {
      ...channel,
      email: join('email'),
      fullname: join('fullname'),
      nickname: join('nickname'),
      username: join('username'),
    };
  };

  const closed = getDirectShowPreferences(state).flatMap(({ name, value }) => (value === 'false' ? [name] : []));
  const direct = mine.directAndGroupChannels.filter(isDirectChannel);
  const sorted = (entries: SearchEntry[]) =>
    [...filterChannels(entries, term)].sort((a, b) => sortChannelsByDisplayName(locale, a, b));

  const build: Record<SectionKey, () => readonly SearchEntry[]> = {
    unreads: () => filterChannels(unread.map(withMembers), term).map((channel) => ({ ...channel, isUnread: true })),
    dms: () =>
      sorted([
        ...[...mine.favoriteChannels.filter(isDirectChannel), ...direct].map(withMembers),
        ...toPeople(closed.filter((id) => !direct.some((channel) => teammateOf(channel) === id))),
        ...[...mine.favoriteChannels, ...mine.directAndGroupChannels].filter(isGroupChannel).map(withMembers),
      ]),
    channels: () =>
      sorted([
        ...mine.favoriteChannels.filter((channel) => !isDirectChannel(channel) && !isGroupChannel(channel)),
        ...mine.publicChannels,
        ...mine.privateChannels,
        ...getCompanyGeneral(state),
      ]),
    members: () => {
      const listed = [...direct, ...mine.favoriteChannels, ...unread].filter(isDirectChannel).map(teammateOf);
      const known = new Set([...listed, ...closed, currentUserId]);
      return filterChannels(getSortedPeople(state, locale), term).filter(({ id }) => !known.has(id));
    },
    nonmembers: () =>
      filterChannels(getOtherChannels(state, false), term).map((channel) => ({ ...channel, fake: true })),
    archived: () => {
      const current = getCurrentChannel(state);
      if (term) return filterChannels(getArchivedChannels(state), term);
      return current?.delete_at ? [current] : [];
    },
  };
  return order.map((id) => ({ id, data: build[id]() })).filter(({ data }) => data.length > 0);
}
