import type { MessageId } from '@/i18n/formatter';
import type { PostRow } from '@/search/usePostRows';
import type { LocalResults } from '@/search/useSearch';
import { FormattedText } from '@/ui/FormattedText';
import { HeardNews } from '@/ui/HeardNews';

/** The titles below which something was found, and whether a part has failed, once the search has ended. */
function getTitles({ companies, topicIds }: LocalResults, [first]: readonly PostRow[]): MessageId[] {
  if (companies === 'loading' || !first || first.kind === 'searching') return [];
  const news: [isSo: boolean, title: MessageId][] = [
    [companies === 'failed' || first.kind === 'failed', 'mobile.failed_network_action.title'],
    [companies !== 'failed' && companies.length > 0, 'mobile.routes.discovery.companies'],
    [topicIds.length > 0, 'mobile.routes.discovery.topics'],
    [first.kind === 'post', 'search_header.results'],
  ];
  const titles = news.flatMap(([isSo, title]) => (isSo ? title : []));
  return titles.length ? titles : ['mobile.placeholder.result.title'];
}

/** Out of sight, for screen readers: what a search has brought. */
export const SpokenResults = ({ found, rows }: { found: LocalResults | null; rows: readonly PostRow[] }) => (
  <HeardNews testID="spoken-results">
    {found && getTitles(found, rows).map((id) => <FormattedText key={id} id={id} />)}
  </HeardNews>
);
