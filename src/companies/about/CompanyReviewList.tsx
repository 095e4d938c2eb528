import { type Ref, useCallback, useImperativeHandle, useRef, useState } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { Client4 } from '@/client/client4';
import type { CompanyReview } from '@/client/records';
import { CompanyReviewItem } from '@/companies/about/CompanyReviewItem';
import { useLoadOnce } from '@/companies/about/useLoadOnce';
import { getTheme } from '@/entities/preferences/selectors';
import { BUTTON_TYPE, Button } from '@/ui/kit/Button';

export type CompanyReviewListHandle = { getReviews(): void };

/** The reviews of a company: the first one, and the others when they are asked for. */
export function CompanyReviewList({ teamId, ref }: { teamId: string; ref?: Ref<CompanyReviewListHandle> }) {
  const theme = useSelector(getTheme);
  const [{ reviews, load }, setLoaded] = useState<{ reviews: readonly CompanyReview[]; load: number }>({
    reviews: [],
    load: 0,
  });
  const [showAllReview, setShowAllReview] = useState(false);
  const lastLoad = useRef(0);

  const loadReviews = useCallback(async () => {
    lastLoad.current += 1;
    const load = lastLoad.current;
    try {
      const found = await Client4.getReviewsFromTeam(teamId);
      if (lastLoad.current === load) setLoaded({ reviews: found, load });
      return true;
    } catch {
      // What was loaded before stays.
      return false;
    }
  }, [teamId]);
  const getReviews = useLoadOnce(loadReviews);
  useImperativeHandle(ref, () => ({ getReviews }), [getReviews]);

  const shown = showAllReview ? reviews : reviews.slice(0, 1);
  return (
    <>
      {/* Marks that were given in the meantime are part of the new list. */}
      {shown.map((review) => (
        <CompanyReviewItem key={`${review.id}-${load}`} review={review} />
      ))}
      {reviews.length > shown.length && (
        <View style={{ padding: 16 }}>
          <Button
            id="company.rate.show_all"
            type={BUTTON_TYPE.SECONDARY}
            theme={theme}
            onPress={() => setShowAllReview(true)}
          />
        </View>
      )}
    </>
  );
}
