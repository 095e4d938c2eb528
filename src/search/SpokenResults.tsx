import { StyleSheet, View } from 'react-native';
import type { MessageId } from '@/i18n/formatter';
import type { PostRow } from '@/search/usePostRows';
import type { LocalResults } from '@/search/useSearch';
import { FormattedText } from '@/ui/FormattedText';

/** The titles below which something was found, once the search has ended. */
function getTitles({ companies, topicIds }: LocalResults, [first]: readonly PostRow[]): MessageId[] {
  if (companies === 'loading' || !first || first.kind === 'searching') return [];
  if (first.kind === 'failed') return ['mobile.failed_network_action.title'];
  const titles: MessageId[] = [
    ...(companies.length && companies !== 'failed' ? (['mobile.routes.discovery.companies'] as const) : []),
    ...(topicIds.length ? (['mobile.routes.discovery.topics'] as const) : []),
    ...(first.kind === 'post' ? (['search_header.results'] as const) : []),
  ];
  return titles.length ? titles : ['mobile.placeholder.result.title'];
}

/** Out of sight, for screen readers: what a search has brought. */
export const SpokenResults = ({ found, rows }: { found: LocalResults | null; rows: readonly PostRow[] }) => (
  <View testID="spoken-results" aria-live="polite" style={styles.place}>
    {found && getTitles(found, rows).map((id) => <FormattedText key={id} id={id} />)}
  </View>
);

const styles = StyleSheet.create({ place: { position: 'absolute', width: 1, height: 1, overflow: 'hidden' } });
