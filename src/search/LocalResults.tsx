import { useSelector } from 'react-redux';
import { openCompanyPage } from '@/board/open-pages';
import { CompanyDiscoveryList } from '@/companies/discovery/CompanyDiscoveryList';
import { CompanyRow, TopicRow } from '@/companies/discovery/DiscoveryRow';
import { goToTopicScreen, TopicDiscoveryList } from '@/companies/discovery/TopicDiscoveryList';
import { getTheme } from '@/entities/preferences/selectors';
import type { LocalResults } from '@/search/useSearch';
import { Divider } from '@/ui/kit/Divider';
import { EmptyStatePlaceholder, PLACEHOLDER_TYPE } from '@/ui/placeholders/EmptyStatePlaceholder';
import { Loading } from '@/ui/placeholders/Loading';
import { PostListRetry } from '@/ui/placeholders/PostListRetry';

type ResultsProps = {
  term: string;
  /** Nothing was found here, but posts were: the pictures would push them out of sight. */
  isBrief: boolean;
};
type CompanyResultsProps = ResultsProps & { companies?: LocalResults['companies']; retry: () => void };

/** The companies that were found, and before a search some to look at. */
export function CompanyResults({ companies, term, isBrief, retry }: CompanyResultsProps) {
  const theme = useSelector(getTheme);
  if (!companies) {
    return (
      <>
        <CompanyDiscoveryList />
        <Divider height={8} />
      </>
    );
  }
  if (companies === 'loading') return <Loading color={theme.colors.textHighlighted} />;
  if (companies === 'failed') return <PostListRetry retry={retry} theme={theme} />;
  if (!companies.length) {
    return <EmptyStatePlaceholder type={PLACEHOLDER_TYPE.COMPANY} keyword={term} withPicture={!isBrief} />;
  }
  return (
    <>
      {companies.map((company) => (
        <CompanyRow
          key={company.id}
          company={company}
          onSelectTeam={({ id, display_name }) => openCompanyPage(id, display_name)}
        />
      ))}
    </>
  );
}

/** The same for topics. */
export function TopicResults({ topicIds, term, isBrief }: ResultsProps & { topicIds?: LocalResults['topicIds'] }) {
  if (!topicIds) {
    return (
      <>
        <TopicDiscoveryList />
        <Divider height={8} />
      </>
    );
  }
  if (!topicIds.length) {
    return <EmptyStatePlaceholder type={PLACEHOLDER_TYPE.TOPIC} keyword={term} withPicture={!isBrief} />;
  }
  return (
    <>
      {topicIds.map((id) => (
        <TopicRow key={id} id={id} onSelectTeam={goToTopicScreen} />
      ))}
    </>
  );
}
