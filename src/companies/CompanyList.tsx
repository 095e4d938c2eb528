import { useEffect, useRef } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { CompanyTeam } from '@/client/records';
import { toError } from '@/common/errors';
import { CompanyDiscoveryList } from '@/companies/discovery/CompanyDiscoveryList';
import { getTheme } from '@/entities/preferences/selectors';
import * as teamActions from '@/entities/teams/actions';
import { getCompanyList } from '@/entities/teams/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import { FormattedText } from '@/ui/FormattedText';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { FormTextInput, type FormTextInputHandle } from '@/ui/forms/FormTextInput';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { readingColumn } from '@/ui/layout/columns';
import { type PagedSearch, usePagedSearch } from '@/ui/lists/usePagedSearch';
import { EmptyStatePlaceholder, PLACEHOLDER_TYPE } from '@/ui/placeholders/EmptyStatePlaceholder';
import { Loading } from '@/ui/placeholders/Loading';
import { PostListRetry } from '@/ui/placeholders/PostListRetry';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { isOnButton } from '@/ui/touch/focus';
import { Touchable } from '@/ui/touch/Touchable';

const SEARCH_DELAY = 500;
/** By then the screen stands, and the keyboard does not slide up along with it. */
const FOCUS_DELAY = 650;

async function searchCompanies(term: string) {
  try {
    return { data: await Client4.searchTeams(term) };
  } catch (thrown) {
    return { error: toError(thrown) };
  }
}

/** Finds a company by its name, to read or write reviews. */
export function CompanyList() {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const { headerV3, subheaderV2 } = globalStylesWithTheme(theme);
  const { textDisabled } = theme.colors;
  const known = Object.values(useSelector(getCompanyList));
  const list = usePagedSearch<CompanyTeam>({
    rows: known,
    loadPage: async (page) => (page ? { data: [] } : dispatch(teamActions.getCompanyList())),
    search: searchCompanies,
    searchDelay: SEARCH_DELAY,
  });
  const field = useRef<FormTextInputHandle>(null);
  useEffect(() => {
    const timer = setTimeout(() => field.current?.focus(), FOCUS_DELAY);
    return () => clearTimeout(timer);
  }, []);

  const handleClickCancel = () => {
    // The button goes away with the text.
    if (isOnButton()) field.current?.focus();
    else dismiss();
    field.current?.setText('');
  };
  const additionalView = list.term ? (
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: 8 }}>
      {list.status === 'loading' && <ActivityIndicator size="small" color={textDisabled} />}
      <Touchable
        testID="clear-company-search"
        accessibilityLabel={intl.formatMessage({ id: 'post_info.del' })}
        onPress={handleClickCancel}
      >
        <AmbrellIcon name="stop-delete-circle-filled" size={16} color={textDisabled} />
      </Touchable>
    </View>
  ) : null;

  return (
    <BackgroundContainer>
      <View style={[readingColumn, { paddingHorizontal: 16, paddingTop: 8 }]}>
        <FormattedText id="company.find.title" accessibilityRole="header" style={headerV3} />
        <FormattedText id="company.find.description" style={subheaderV2} />
      </View>
      <View style={[readingColumn, { paddingHorizontal: 8 }]}>
        <FormTextInput
          inputRef={field}
          testID="company-search"
          placeholder={intl.formatMessage({ id: 'company.find.input.placeholder' })}
          returnKeyType="done"
          onChangeText={list.search}
          onSubmitEditing={dismiss}
          additionalView={additionalView}
        />
      </View>
      <Companies list={list} />
    </BackgroundContainer>
  );
}

function Companies({ list: { rows, status, term, retry } }: { list: PagedSearch<CompanyTeam> }) {
  const theme = useSelector(getTheme);
  // What was found for another text says nothing of this one.
  if (status === 'failed' && (term || !rows.length)) return <PostListRetry retry={retry} theme={theme} />;
  if (rows.length) return <CompanyDiscoveryList showFull companyList={rows} />;
  if (status === 'loading') return <Loading color={theme.colors.textHighlighted} />;
  return <EmptyStatePlaceholder type={PLACEHOLDER_TYPE.RESULT} keyword={term} />;
}
