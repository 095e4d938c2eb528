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

type CompanyResultsProps = { companies?: LocalResults['companies']; term: string; retry: () => void };

/** The companies that were found, and before a search some to look at. */
export function CompanyResults({ companies, term, retry }: CompanyResultsProps) {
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
  if (!companies.length) return <EmptyStatePlaceholder type={PLACEHOLDER_TYPE.COMPANY} keyword={term} />;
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
export function TopicResults({ topicIds, term }: { topicIds?: LocalResults['topicIds']; term: string }) {
  if (!topicIds) {
    return (
      <>
        <TopicDiscoveryList />
        <Divider height={8} />
      </>
    );
  }
  if (!topicIds.length) return <EmptyStatePlaceholder type={PLACEHOLDER_TYPE.TOPIC} keyword={term} />;
  return (
    <>
      {topicIds.map((id) => (
        <TopicRow key={id} id={id} onSelectTeam={goToTopicScreen} />
      ))}
    </>
  );
}
