import type {
  ActivityNotification,
  AvatarRecord,
  CompanyRating,
  CompanyRatingStatistics,
  CompanyReview,
  Industry,
  Occupation,
  PollResult,
  StatusOk,
  Survey,
  SurveyAnswers,
} from '@/client/records';
import type { RestCore } from '@/client/rest/rest-core';
import { segment } from '@/client/rest/routes';
import { buildQueryString } from '@/common/query';
import { Form } from '@/platform/http';

export const socialOperations = (rest: RestCore) => {
  const getRatingsRoute = (teamId: string) => `${rest.getTeamRoute(teamId)}/ratings`;
  const getNotificationsRoute = () => `${rest.getBaseRoute()}/notifications`;
  const getNotificationRoute = (notificationId: string) => `${getNotificationsRoute()}/${segment(notificationId)}`;

  return {
    getAvatarList: () => rest.get<AvatarRecord[]>(rest.getAvatarRoute()),
    getAvatarImage: (avatarId: string) => rest.getAvatarImageRoute(avatarId),
    updateMyAvatar: (avatarId: string) => {
      const form = new Form();
      form.append('avatar_id', avatarId);
      return rest.postForm<StatusOk>(`${rest.getUserRoute('me')}/image`, form);
    },

    rateCompanyTeam: (teamId: string, rating: CompanyRating) => rest.post<unknown>(getRatingsRoute(teamId), rating),
    getReviewsFromTeam: (teamId: string, page = 0, perPage = 60) =>
      rest.get<CompanyReview[]>(getRatingsRoute(teamId) + buildQueryString({ page, per_page: perPage })),
    getRatedTeamIds: (userId: string) => rest.get<string[]>(`${rest.getUserRoute(userId)}/teams/ratings`),
    getRatingResultOfTeam: (teamId: string) => rest.get<CompanyRatingStatistics>(`${getRatingsRoute(teamId)}/stats`),
    /** Gives the user's mark to a review, or takes it back. */
    updateHelpfulVote: (ratingId: string) => rest.post<unknown>(`${rest.getBaseRoute()}/ratings/${segment(ratingId)}`),
    getRatedStatsOfTeam: (userId: string, teamId: string) =>
      rest.get<unknown>(`${getRatingsRoute(teamId)}/users/${segment(userId)}`),

    getNotifications: (page = 0, perPage = 60) =>
      rest.get<ActivityNotification[]>(getNotificationsRoute() + buildQueryString({ page, per_page: perPage })),
    readNotification: (notificationId: string) =>
      rest.post<ActivityNotification>(`${getNotificationRoute(notificationId)}/read`),
    deleteNotification: (notificationId: string) => rest.delete<unknown>(getNotificationRoute(notificationId)),
    getNotificationDetail: (notificationId: string) =>
      rest.get<ActivityNotification>(getNotificationRoute(notificationId)),

    getSurveys: () => rest.get<Survey | Survey[]>(`${rest.getPluginAppsRoute()}/survey`),
    postSurveyResult: (surveyId: string, userId: string, result: SurveyAnswers) =>
      rest.post<PollResult>(`${rest.getPluginAppsRoute()}/survey/post`, { surveyId, userId, result }),

    getIndustries: () => rest.get<Industry[]>(`${rest.getBaseRoute()}/industries`),
    getOccupations: () => rest.get<Occupation[]>(`${rest.getBaseRoute()}/occupations`),

    getProfile: (teamId: string) => rest.get<unknown>(`${rest.getCompanyFrontendRoute()}/company/${segment(teamId)}`),
    getAllJobs: () => rest.get<unknown>(`${rest.getCompanyFrontendRoute()}/job/all`),
  };
};
