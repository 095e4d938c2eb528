/*
 * Reads slash commands and OAuth apps from the store. The two kinds of commands are merged into
 * one dictionary, and the autocomplete list is filtered and sorted from that merge. Both steps are
 * memoized, so a change in either kind recomputes them.
 */
import { createSelector } from 'reselect';
import type { CommandRecord, Dict } from '@/client/records';
import { getCurrentTeamId } from '@/entities/base';
import { compareTexts } from '@/entities/general/collation';
import type { StoreState } from '@/store/state';

export const getCommands = (state: StoreState): Dict<CommandRecord> => state.entities.integrations.commands;
export const getSystemCommands = (state: StoreState): Dict<CommandRecord> => state.entities.integrations.systemCommands;
export const getOAuthApps = (state: StoreState) => state.entities.integrations.oauthApps;

/**
 * The later spread wins: an id found in both dictionaries yields the system command.
 */
export const getAllCommands = createSelector(
  [getCommands, getSystemCommands],
  (commands, systemCommands): Dict<CommandRecord> => ({ ...commands, ...systemCommands }),
);

/** What can be offered behind a slash in the current team. */
export const getAutocompleteCommandsList = createSelector([getAllCommands, getCurrentTeamId], (commands, teamId) =>
  Object.values(commands)
    .filter((command) => command?.auto_complete && (!command.team_id || command.team_id === teamId))
    .sort((a, b) => compareTexts(undefined, a.display_name, b.display_name)),
);
