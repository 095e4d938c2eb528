import { useCallback, useEffect, useRef, useState } from 'react';
import { ActivityIndicator, ScrollView, type StyleProp, View, type ViewStyle } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { StarRatingView } from '@/board/ratings/StarRatingView';
import type { Dispatch } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { CompanyRatingStatistics } from '@/client/records';
import { toError } from '@/common/errors';
import { usePreventDoubleTap } from '@/common/timing';
import { useIsMounted } from '@/common/useIsMounted';
import { CompanyReviewList, type CompanyReviewListHandle } from '@/companies/about/CompanyReviewList';
import { isRated } from '@/companies/about/rated';
import { useCompanyPage } from '@/companies/about/useCompanyPage';
import { getCurrentCompanyTeamId, getCurrentUser } from '@/entities/base';
import { getConfig } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { getRatedCompanyTeams as loadRatedCompanyTeams } from '@/entities/teams/loading';
import { getRatedCompanyTeams } from '@/entities/teams/selectors';
import { isGuest } from '@/entities/users/helpers';
import { useIntl } from '@/i18n/IntlProvider';
import { openWebPage } from '@/shell/links/web-page';
import { goToScreen } from '@/shell/navigation/navigation';
import { notePlace } from '@/shell/navigation/place';
import type { StoreState } from '@/store/state';
import { BUTTON_TYPE, Button } from '@/ui/kit/Button';
import { Divider } from '@/ui/kit/Divider';
import { readingColumn } from '@/ui/layout/columns';
import { useLoadOnce } from '@/ui/screens/useLoadOnce';

export type CompanyAboutTabProps = {
  teamId: string;
  displayName?: string;
  /** The screen to return to after a rating. */
  rootComponentId?: string;
  onScroll?: (offset: number) => void;
  /** Room for what lies over the page. */
  containerStyle?: StyleProp<ViewStyle>;
};

/** What people say of a company: its ratings, its reviews, and the way to add one. */
export function CompanyAboutTab({
  teamId,
  displayName,
  rootComponentId,
  onScroll,
  containerStyle,
}: CompanyAboutTabProps) {
  const theme = useSelector(getTheme);
  const { statistics, isLoading, loadStatistics } = useStatistics(teamId);
  const canRate = !useRated(teamId);
  const isFormerEmployee = useSelector(getCurrentCompanyTeamId) !== teamId;
  const companyPage = useCompanyPage(teamId);
  const reviews = useRef<CompanyReviewListHandle>(null);

  const onSubmitRateAndReview = () => {
    reviews.current?.getReviews();
    loadStatistics();
  };
  const rate = usePreventDoubleTap(() => {
    const inputs = { displayName, rootComponentId, teamId, onSubmitRateAndReview };
    void goToScreen(isFormerEmployee ? 'FormerEmployeeForm' : 'RateCompany', '', inputs);
  });
  const showCompanyPage = usePreventDoubleTap(() => void openWebPage(companyPage));

  return (
    <ScrollView
      testID="company-about"
      bounces={false}
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => onScroll?.(nativeEvent.contentOffset.y)}
      style={{ flex: 1, backgroundColor: theme.colors.layoutTop }}
      contentContainerStyle={[readingColumn, { paddingBottom: 48 }, containerStyle]}
    >
      <Divider height={8} />
      <StarRatingView statistics={statistics} />
      <View style={{ gap: 8, paddingHorizontal: 16, paddingBottom: 16 }}>
        {canRate &&
          (isLoading ? (
            <ActivityIndicator size="small" color={theme.colors.textDisabled} />
          ) : (
            <Button id="company.rate" theme={theme} onPress={rate} />
          ))}
        {companyPage !== '' && (
          <Button id="mobile.company.profile" type={BUTTON_TYPE.SECONDARY} theme={theme} onPress={showCompanyPage} />
        )}
      </View>
      <Divider height={8} />
      <CompanyReviewList ref={reviews} teamId={teamId} />
    </ScrollView>
  );
}

/** Whether the user is not to be asked for a rating. The list of those that they gave is loaded where it is empty. */
function useRated(teamId: string): boolean {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const ratedCompanyTeams = useSelector(getRatedCompanyTeams);
  const user = useSelector(getCurrentUser);
  const maxReviews = useSelector(getConfig).MaxReviewPerUser;
  const userId = user?.id;
  useEffect(() => {
    if (userId && !getRatedCompanyTeams(store.getState())?.length) void dispatch(loadRatedCompanyTeams(userId));
  }, [dispatch, store, userId]);
  return isRated({ teamId, ratedCompanyTeams, isGuest: isGuest(user), maxReviews });
}

function useStatistics(teamId: string) {
  const intl = useIntl();
  const store = useStore<StoreState>();
  const [statistics, setStatistics] = useState<CompanyRatingStatistics>();
  const [isLoading, setIsLoading] = useState(true);
  const isMounted = useIsMounted();

  const load = useCallback(async () => {
    const place = notePlace();
    setIsLoading(true);
    try {
      setStatistics(await Client4.getRatingResultOfTeam(teamId));
      return true;
    } catch (thrown) {
      const isTold = isMounted() && !isGuest(getCurrentUser(store.getState()));
      if (isTold) place.tell(intl, toError(thrown), { id: 'company.rate.error' });
      return false;
    } finally {
      setIsLoading(false);
    }
  }, [store, intl, teamId, isMounted]);
  return { statistics, isLoading, loadStatistics: useLoadOnce(load) };
}
