type Rating = {
  teamId: string;
  /** The companies that the user has rated. */
  ratedCompanyTeams: readonly string[] | undefined;
  isGuest: boolean;
  /** As the server's configuration says it. */
  maxReviews: string | undefined;
};

/** Whether the company counts as rated, so that the user is not asked to rate it. */
export function isRated({ teamId, ratedCompanyTeams, isGuest, maxReviews }: Rating): boolean {
  if (!teamId || !ratedCompanyTeams || isGuest) return true;
  return ratedCompanyTeams.includes(teamId) || ratedCompanyTeams.length > Number(maxReviews ?? Number.NaN);
}
