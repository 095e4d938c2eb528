import { type Ref, useCallback, useImperativeHandle, useRef, useState } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { Client4 } from '@/client/client4';
import type { CompanyReview } from '@/client/records';
import { toError } from '@/common/errors';
import { useOneTask } from '@/common/useOneTask';
import { CompanyReviewItem } from '@/companies/about/CompanyReviewItem';
import { getTheme } from '@/entities/preferences/selectors';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';
import { BUTTON_TYPE, Button } from '@/ui/kit/Button';
import { useLoadOnce } from '@/ui/screens/useLoadOnce';

export type CompanyReviewListHandle = { getReviews(): void };

const PAGE_SIZE = 60;

type Loaded = { reviews: readonly CompanyReview[]; pageCount: number; hasMore: boolean; load: number };

/** The reviews of a company: the first one, and the others when they are asked for. */
export function CompanyReviewList({ teamId, ref }: { teamId: string; ref?: Ref<CompanyReviewListHandle> }) {
  const theme = useSelector(getTheme);
  const showError = useErrorFlash();
  const [{ reviews, pageCount, hasMore, load }, setLoaded] = useState<Loaded>({
    reviews: [],
    pageCount: 0,
    hasMore: false,
    load: 0,
  });
  const [showAllReview, setShowAllReview] = useState(false);
  const [isLoadingMore, run] = useOneTask();
  const lastLoad = useRef(0);

  const loadReviews = useCallback(async () => {
    lastLoad.current += 1;
    const load = lastLoad.current;
    try {
      const found = await Client4.getReviewsFromTeam(teamId, 0, PAGE_SIZE);
      if (lastLoad.current === load) {
        setLoaded({ reviews: found, pageCount: 1, hasMore: found.length === PAGE_SIZE, load });
      }
      return true;
    } catch {
      // What was loaded before stays.
      return false;
    }
  }, [teamId]);
  const getReviews = useLoadOnce(loadReviews);
  useImperativeHandle(ref, () => ({ getReviews }), [getReviews]);

  const showMore = () => {
    if (!showAllReview) {
      setShowAllReview(true);
      return;
    }
    void run(async () => {
      try {
        const next = await Client4.getReviewsFromTeam(teamId, pageCount, PAGE_SIZE);
        if (lastLoad.current !== load) return;
        // A review that has come meanwhile moves the others on.
        const added = next.filter(({ id }) => !reviews.some((review) => review.id === id));
        setLoaded({
          reviews: [...reviews, ...added],
          pageCount: pageCount + 1,
          hasMore: next.length === PAGE_SIZE,
          load,
        });
      } catch (thrown) {
        showError(toError(thrown));
      }
    });
  };

  const shown = showAllReview ? reviews : reviews.slice(0, 1);
  return (
    <>
      {/* Marks that were given in the meantime are part of the new list. */}
      {shown.map((review) => (
        <CompanyReviewItem key={`${review.id}-${load}`} review={review} onUncertain={getReviews} />
      ))}
      {(hasMore || reviews.length > shown.length) && (
        <View style={{ padding: 16 }}>
          <Button
            id="company.rate.show_all"
            type={BUTTON_TYPE.SECONDARY}
            theme={theme}
            loading={isLoadingMore}
            onPress={showMore}
          />
        </View>
      )}
    </>
  );
}
