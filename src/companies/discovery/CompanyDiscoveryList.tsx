import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { openCompanyPage } from '@/board/open-pages';
import { General } from '@/client/constants/general';
import type { CompanyTeam } from '@/client/records';
import { CompanyRow } from '@/companies/discovery/DiscoveryRow';
import { SectionTitle } from '@/companies/discovery/SectionTitle';
import { ShowAllButton } from '@/companies/discovery/ShowAllButton';
import { getCurrentCompanyTeamId } from '@/entities/base';
import { getTheme } from '@/entities/preferences/selectors';
import { getCompanyList } from '@/entities/teams/selectors';
import { goToScreen } from '@/shell/navigation/navigation';
import { readingColumn } from '@/ui/layout/columns';
import { SectionedList } from '@/ui/lists/List';

export type CompanyDiscoveryListProps = {
  /** In place of all companies that are known. */
  companyList?: readonly CompanyTeam[];
  /** All of them, and the list scrolls; otherwise the first few, to stand in another list. */
  showFull?: boolean;
};

const MAX = General.COMPANY_LIST_MAX_TRESHOLD;

const goToCompanyProfile = ({ id, display_name }: CompanyTeam) => openCompanyPage(id, display_name);
const gotoCompanyListScreen = () => void goToScreen('CompanyList', '');
const renderCompany = (company: CompanyTeam) => (
  <CompanyRow key={company.id} company={company} onSelectTeam={goToCompanyProfile} />
);

/** The user's own company before the others. */
function toSections(companies: readonly CompanyTeam[], ownId: string) {
  const own = companies.filter(({ id }) => id === ownId);
  const others = companies.filter(({ id }) => id !== ownId);
  return [
    { key: 'my_company', title: 'company.find.my_company', data: own } as const,
    { key: 'companies', title: 'company.find.popular', data: others } as const,
  ].filter(({ data }) => data.length > 0);
}

/** Companies whose pages can be opened. */
export function CompanyDiscoveryList({ companyList, showFull = false }: CompanyDiscoveryListProps) {
  const { layoutTop } = useSelector(getTheme).colors;
  const known = useSelector(getCompanyList);
  const ownId = useSelector(getCurrentCompanyTeamId);
  const companies = companyList ?? Object.values(known);
  if (!companies.length) return null;

  if (showFull) {
    return (
      <SectionedList
        testID="companies"
        sections={toSections(companies, ownId)}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => renderCompany(item)}
        renderSectionHeader={({ section }) => <SectionTitle id={section.title} />}
        contentContainerStyle={readingColumn}
        keyboardDismissMode="on-drag"
        keyboardShouldPersistTaps="handled"
        stickySectionHeadersEnabled
      />
    );
  }
  return (
    <View style={{ backgroundColor: layoutTop }}>
      {companies.length > MAX ? (
        <>
          {companies.slice(0, MAX).map(renderCompany)}
          <ShowAllButton testID="all-companies" onPress={gotoCompanyListScreen} />
        </>
      ) : (
        toSections(companies, ownId).map(({ key, title, data }) => (
          <View key={key}>
            <SectionTitle id={title} />
            {data.map(renderCompany)}
          </View>
        ))
      )}
    </View>
  );
}
