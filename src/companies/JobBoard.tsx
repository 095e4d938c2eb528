import { useEffect, useState } from 'react';
import { Image, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSelector } from 'react-redux';
import { Client4 } from '@/client/client4';
import { usePreventDoubleTap } from '@/common/timing';
import { isThere } from '@/companies/is-there';
import { AppConfig } from '@/config';
import { getTheme } from '@/entities/preferences/selectors';
import { useScreen } from '@/platform/navigation';
import { openWebPage } from '@/shell/links/web-page';
import { FormattedText } from '@/ui/FormattedText';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { Button } from '@/ui/kit/Button';
import { formColumn } from '@/ui/layout/columns';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { useNavigatorStyles } from '@/ui/theme/theme';

const PICTURE = require('../../assets/images/illustration/job-board.png');

const getJobsPage = () => `${Client4.getCompanyFrontendRoute()}/job/all-app`;

/** Says that there will be jobs here, and where they are until then. */
export function JobBoard({ componentId }: { componentId: string }) {
  const theme = useSelector(getTheme);
  const { headerV3, subheaderV2 } = globalStylesWithTheme(theme);
  const { width } = useWindowDimensions();
  const [hasJobs, setHasJobs] = useState(false);
  useNavigatorStyles(componentId, theme);
  useEffect(() => {
    if (!Client4.getCompanyFrontendRoute()) Client4.setCompanyFrontendUrl(AppConfig.DefaultHalvernFrontendUrl);
    if (!Client4.getCompanyBackendRoute()) Client4.setCompanyBackendUrl(AppConfig.DefaultHalvernBackendUrl);
  }, []);
  useScreen({ screenDidAppear: () => void isThere(getJobsPage()).then(setHasJobs) });
  const goToAllJobsScreen = usePreventDoubleTap(() => void openWebPage(getJobsPage()));
  return (
    <BackgroundContainer>
      <ScrollView contentContainerStyle={[formColumn, styles.content]}>
        <FormattedText id="mobile.company.job_board.coming_soon" style={[headerV3, { textAlign: 'center' }]} />
        {hasJobs && (
          <FormattedText
            id="mobile.company.job_board.coming_soon.description"
            style={[subheaderV2, { textAlign: 'center' }]}
          />
        )}
        <Image source={PICTURE} resizeMode="contain" style={[styles.picture, { width: width - 48 }]} />
        {hasJobs && (
          <View style={{ alignSelf: 'stretch' }}>
            <Button id="mobile.company.job_board.browse_job" theme={theme} onPress={goToAllJobsScreen} />
          </View>
        )}
      </ScrollView>
    </BackgroundContainer>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 24, gap: 8 },
  // Takes what room there is, so that the button below is seen on small phones and on those held sideways.
  picture: { maxWidth: '100%', flexGrow: 1, flexBasis: 80, maxHeight: 272 },
});
