import { useEffect } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { PersonRow } from '@/composer/suggestions/PersonRow';
import {
  filterMembersInChannel,
  filterMembersInCurrentTeam,
  filterMembersNotInChannel,
} from '@/composer/suggestions/people';
import { SpecialMentionRow, specialMentions } from '@/composer/suggestions/SpecialMentionRow';
import type { Section, Typed } from '@/composer/suggestions/section';
import {
  AT_MENTION_REGEX,
  AT_MENTION_SEARCH_REGEX,
  complete,
  getMatchTermForAtMention,
} from '@/composer/suggestions/triggers';
import { getCurrentChannelId, getCurrentTeamId } from '@/entities/base';
import { autocompleteUsers } from '@/entities/users/actions';
import { getUser } from '@/entities/users/selectors';
import type { StoreState } from '@/store/state';

/** People to mention. Those in the store show at once; the server is asked for the others. */
export function usePeople({ value, cursor, before, isSearch, channelId: given, write }: Typed): Section[] {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const teamId = useSelector(getCurrentTeamId);
  const currentChannelId = useSelector(getCurrentChannelId);
  const channelId = given || currentChannelId;
  const term = getMatchTermForAtMention(before, isSearch);
  const inTeam = useSelector((state: StoreState) => filterMembersInCurrentTeam(state, isSearch ? term : null));
  const chatTerm = isSearch ? null : term;
  const inChannel = useSelector((state: StoreState) => filterMembersInChannel(state, chatTerm, channelId));
  const outside = useSelector((state: StoreState) => filterMembersNotInChannel(state, chatTerm, channelId));

  useEffect(() => {
    if (term !== null) void dispatch(autocompleteUsers(term, teamId, isSearch ? '' : channelId));
  }, [dispatch, term, teamId, channelId, isSearch]);

  if (term === null) return [];

  const mention = (name: string) =>
    write(
      isSearch
        ? complete(value, cursor, AT_MENTION_SEARCH_REGEX, `from: ${name} `)
        : complete(value, cursor, AT_MENTION_REGEX, `@${name} `),
    );
  const getName = (id: string) => getUser(store.getState(), id)?.username ?? '';
  const person = {
    rowHeight: 48,
    Row: PersonRow,
    choose: (id: string) => mention(getName(id)),
    isLikely: (id: string) => getName(id).toLowerCase().startsWith(term),
  };
  if (isSearch) return [{ ...person, key: 'teamMembers', title: 'mobile.suggestion.members', rows: inTeam ?? [] }];
  const special = specialMentions.some((handle) => handle.startsWith(term)) ? specialMentions : [];
  return [
    { ...person, key: 'inChannel', title: 'suggestion.mention.members', rows: inChannel ?? [] },
    {
      key: 'special',
      title: 'suggestion.mention.special',
      rows: special,
      rowHeight: 48,
      Row: SpecialMentionRow,
      choose: mention,
      isLikely: (handle) => handle.startsWith(term),
    },
    { ...person, key: 'outChannel', title: 'suggestion.mention.nonmembers', rows: outside ?? [] },
  ];
}
