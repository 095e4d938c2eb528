import { useEffect, useRef } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { createSelector } from 'reselect';
import type { Dispatch } from '@/client/actions/types';
import { RequestStatus } from '@/client/constants/values';
import { CommandRow } from '@/composer/suggestions/CommandRow';
import type { Section, Typed } from '@/composer/suggestions/section';
import { getMatchTermForCommand } from '@/composer/suggestions/triggers';
import { getCurrentTeamId } from '@/entities/base';
import { getAutocompleteCommands } from '@/entities/integrations/actions';
import { getAllCommands, getAutocompleteCommandsList } from '@/entities/integrations/selectors';
import type { StoreState } from '@/store/state';

/** What they do has a place of its own in the app, or none. */
const NOT_OFFERED = new Set([
  'collapse',
  'expand',
  'join',
  'open',
  'leave',
  'logout',
  'msg',
  'grpmsg',
  'rename',
  'invite_people',
  'shortcuts',
  'search',
  'help',
  'settings',
  'remove',
]);
const FRESH_FOR = 300_000;

const getOffered = createSelector([getAutocompleteCommandsList], (commands) =>
  commands.filter(({ trigger }) => !NOT_OFFERED.has(trigger)),
);

/** Commands, as long as nothing but the beginning of one has been written. */
export function useCommands({ value, isSearch, write }: Typed): Section[] {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const teamId = useSelector(getCurrentTeamId);
  const commands = useSelector(getOffered);
  const term = isSearch ? null : getMatchTermForCommand(value);
  const lastRequest = useRef({ teamId, at: 0 });

  useEffect(() => {
    if (term === null) return;
    const state = store.getState();
    const last = lastRequest.current;
    const isFresh = last.teamId === teamId && Date.now() - last.at <= FRESH_FOR && getOffered(state).length > 0;
    if (isFresh || state.requests.integrations.getAutocompleteCommands.status === RequestStatus.STARTED) return;
    lastRequest.current = { teamId, at: Date.now() };
    void dispatch(getAutocompleteCommands(teamId));
  }, [dispatch, store, term, teamId]);

  if (term === null) return [];

  const found = commands.filter(({ trigger, display_name: name }) => trigger.startsWith(term) || name.startsWith(term));
  return [
    {
      key: 'commands',
      rows: found.map(({ id, trigger }) => id || trigger),
      rowHeight: 55,
      Row: CommandRow,
      choose: (id) => write(`/${getAllCommands(store.getState())[id]?.trigger ?? ''} `),
    },
  ];
}
