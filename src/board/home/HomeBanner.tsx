import { useSelector } from 'react-redux';
import { BannerCarousel } from '@/board/home/BannerCarousel';
import { CompanyReviewPrompt } from '@/board/home/CompanyReviewPrompt';
import { getRatedCompanyTeams } from '@/entities/teams/selectors';

/** The banners above the feed, or the request to rate a company to those who have rated none. */
export function HomeBanner() {
  const hasRatedNone = useSelector(getRatedCompanyTeams)?.length === 0;
  return hasRatedNone ? <CompanyReviewPrompt /> : <BannerCarousel />;
}
