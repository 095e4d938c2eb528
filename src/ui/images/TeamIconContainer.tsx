import { useSelector } from 'react-redux';
import { getTeam } from '@/entities/base';
import type { StoreState } from '@/store/state';
import { TeamIcon, type TeamIconProps } from '@/ui/images/TeamIcon';

/** The picture of a stored team, which comes anew when the team gets another one. */
export function TeamIconContainer(props: Omit<TeamIconProps, 'lastIconUpdate'>) {
  const team = useSelector((state: StoreState) => getTeam(state, props.teamId));
  return <TeamIcon {...props} lastIconUpdate={team?.last_team_icon_update} />;
}
