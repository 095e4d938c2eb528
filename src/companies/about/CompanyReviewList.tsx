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

type Loaded = { reviews: readonly CompanyReview[]; hasMore: boolean; load: number };

/** A review that has come meanwhile moves the others on, so that the next page may begin with one of them again. */
function join(...pages: (readonly CompanyReview[])[]): CompanyReview[] {
  return [...new Map(pages.flat().map((review) => [review.id, review])).values()];
}

/** The reviews of a company: the first one, and the others when they are asked for. */
export function CompanyReviewList({ teamId, ref }: { teamId: string; ref?: Ref<CompanyReviewListHandle> }) {
  const theme = useSelector(getTheme);
  const showError = useErrorFlash();
  const [{ reviews, hasMore, load }, setLoaded] = useState<Loaded>({ reviews: [], hasMore: false, load: 0 });
  const [showAllReview, setShowAllReview] = useState(false);
  const [isLoadingMore, run] = useOneTask();
  const lastLoad = useRef(0);
  /** All of them load anew, so that the list never gets shorter while somebody reads it. */
  const pageCount = useRef(1);

  const loadReviews = useCallback(async () => {
    lastLoad.current += 1;
    const load = lastLoad.current;
    try {
      const loads = Array.from({ length: pageCount.current }, (_, page) =>
        Client4.getReviewsFromTeam(teamId, page, PAGE_SIZE),
      );
      const pages = await Promise.all(loads);
      if (lastLoad.current === load) {
        setLoaded({ reviews: join(...pages), hasMore: pages.at(-1)?.length === PAGE_SIZE, load });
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
        const next = await Client4.getReviewsFromTeam(teamId, pageCount.current, PAGE_SIZE);
        if (lastLoad.current !== load) return;
        pageCount.current += 1;
        setLoaded({ reviews: join(reviews, next), hasMore: next.length === PAGE_SIZE, load });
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
