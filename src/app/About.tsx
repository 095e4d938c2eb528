import { ScrollView, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { AppConfig } from '@/config';
import { getConfig } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { appVersion, buildNumber } from '@/platform/device';
import { openURL } from '@/platform/linking';
import { Text } from '@/platform/text';
import { isLandscape } from '@/shell/device/device';
import { FormattedText } from '@/ui/FormattedText';
import { AppLogo } from '@/ui/icons/AppLogo';
import { formColumn } from '@/ui/layout/columns';
import { paddingHorizontal } from '@/ui/layout/insets';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { useNavigatorStyles } from '@/ui/theme/theme';

/** The legal pages belong to the build; the server only decides whether they are named. */
const AboutLinks = { TERMS_OF_SERVICE: AppConfig.TermConditionLink, PRIVACY_POLICY: AppConfig.PrivacyPolicyLink };

const open = (url: string) => () =>
  void openURL(url).catch((error) => console.warn('A page could not be opened', error));
const handleTermsOfService = open(AboutLinks.TERMS_OF_SERVICE);
const handlePrivacyPolicy = open(AboutLinks.PRIVACY_POLICY);

/** Which app this is, and which server it talks to. */
export function About({ componentId }: { componentId: string }) {
  const config = useSelector(getConfig);
  const theme = useSelector(getTheme);
  const inset = paddingHorizontal(useSelector(isLandscape));
  useNavigatorStyles(componentId, theme);
  const { headerV2, description, textWithLink, linkSecondary } = globalStylesWithTheme(theme);
  const { SiteName = '', Version = '', BuildNumber = '', TermsOfServiceLink, PrivacyPolicyLink } = config;
  const hasOwnBuild = BuildNumber !== Version;

  return (
    <ScrollView style={{ backgroundColor: theme.colors.layoutTop }} contentContainerStyle={[styles.page, inset]}>
      <ThemedStatusBar />
      <View style={styles.logo}>
        <AppLogo width={120} height={120} color={theme.colors.primaryMain} />
      </View>
      <Text accessibilityRole="header" style={[headerV2, styles.title]}>
        {`${SiteName} `}
        <FormattedText id="about.oskrelSt" />
      </Text>
      <FormattedText
        id="mobile.about.appVersion"
        values={{ version: appVersion, number: buildNumber }}
        style={description}
      />
      <FormattedText
        id={hasOwnBuild ? 'mobile.about.serverVersion' : 'mobile.about.serverVersionNoBuild'}
        values={{ version: Version, number: BuildNumber }}
        style={description}
      />
      <View style={styles.legal}>
        <FormattedText id="mobile.about.powered_by" values={{ site: SiteName }} style={textWithLink} />
        <FormattedText
          id="mobile.about.copyright"
          values={{ currentYear: new Date().getFullYear() }}
          style={textWithLink}
        />
        <View style={styles.links}>
          {TermsOfServiceLink ? (
            <FormattedText
              id="mobile.tos_link"
              accessibilityRole="link"
              onPress={handleTermsOfService}
              style={[linkSecondary, styles.link]}
            />
          ) : null}
          {TermsOfServiceLink && PrivacyPolicyLink ? <Text style={textWithLink}> - </Text> : null}
          {PrivacyPolicyLink ? (
            <FormattedText
              id="mobile.privacy_link"
              accessibilityRole="link"
              onPress={handlePrivacyPolicy}
              style={[linkSecondary, styles.link]}
            />
          ) : null}
        </View>
      </View>
      <Text style={textWithLink}>
        <FormattedText id="about.date" />
        {` ${config.BuildDate ?? ''}`}
      </Text>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { ...formColumn, padding: 24 },
  logo: { alignItems: 'center', marginVertical: 24 },
  title: { marginBottom: 16 },
  legal: { marginVertical: 24, gap: 8 },
  links: { flexDirection: 'row' },
  link: { flexShrink: 1 },
});
