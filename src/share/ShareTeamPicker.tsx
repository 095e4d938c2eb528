import { useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { useIsMounted } from '@/common/useIsMounted';
import { getTeam } from '@/entities/base';
import { getMySortedTeamIds } from '@/entities/teams/selectors';
import { extensionSelectTeamId, getTeamChannels } from '@/share/actions';
import { ShareRow } from '@/share/ShareRow';
import { ShareTargetButton } from '@/share/ShareTargetButton';
import type { StoreState } from '@/store/state';
import { TeamIconContainer } from '@/ui/images/TeamIconContainer';
import { readingColumn } from '@/ui/layout/columns';
import { List } from '@/ui/lists/List';
import { Loading } from '@/ui/placeholders/Loading';

export type ShareTeamPickerProps = {
  currentTeamId: string;
  /** Gets the team, and the channel in it to begin with. */
  onSelectTeam: (teamId: string, channelId: string) => void;
};

/** The user's teams. The channels of the chosen one are loaded before the choice is told. */
export function ShareTeamPicker({ currentTeamId, onSelectTeam }: ShareTeamPickerProps) {
  const dispatch = useDispatch<Dispatch>();
  const teamIds = useSelector((state: StoreState) => getMySortedTeamIds(state));
  const [isLoading, setLoading] = useState(false);
  const isMounted = useIsMounted();

  async function handleSelectTeam(teamId: string): Promise<void> {
    setLoading(true);
    const channelId = await dispatch(getTeamChannels(teamId));
    // Whoever has gone back may have chosen something else by now.
    if (!isMounted()) return;
    dispatch(extensionSelectTeamId(teamId));
    onSelectTeam(teamId, channelId);
  }

  if (isLoading) return <Loading />;
  return (
    <List
      data={teamIds}
      keyExtractor={(id) => id}
      keyboardShouldPersistTaps="handled"
      renderItem={({ item }) => (
        <ShareTeamRow
          teamId={item}
          isChosen={item === currentTeamId}
          onSelectTeam={(id) => void handleSelectTeam(id)}
        />
      )}
      style={readingColumn}
    />
  );
}

type ShareTeamRowProps = { teamId: string; isChosen: boolean; onSelectTeam: (teamId: string) => void };

function ShareTeamRow({ teamId, isChosen, onSelectTeam }: ShareTeamRowProps) {
  const team = useSelector((state: StoreState) => getTeam(state, teamId));
  return (
    <ShareRow
      icon={<TeamIconContainer teamId={teamId} styleContainer={{ backgroundColor: '#ffffff' }} />}
      name={team?.display_name ?? ''}
      isChosen={isChosen}
      onPress={() => onSelectTeam(teamId)}
    />
  );
}

export function ShareTeamButton({ teamId, ...press }: { teamId: string; disabled: boolean; onPress: () => void }) {
  const team = useSelector((state: StoreState) => getTeam(state, teamId));
  return (
    <ShareTargetButton testID="share-team" labelId="mobile.share_extension.team" name={team?.display_name} {...press} />
  );
}
