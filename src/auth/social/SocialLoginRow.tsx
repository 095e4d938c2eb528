import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { FacebookSignInButton } from '@/auth/social/FacebookSignInButton';
import { GoogleSignInButton } from '@/auth/social/GoogleSignInButton';
import { getConfig } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { FormattedText } from '@/ui/FormattedText';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';

/** The other services that sign a person in, where the server knows any. */
export function SocialLoginRow() {
  const config = useSelector(getConfig);
  const { sectionLabel } = globalStylesWithTheme(useSelector(getTheme));
  if (config.EnableSignUpWithFacebook !== 'true' && config.EnableSignUpWithGoogle !== 'true') return null;
  return (
    <View>
      <FormattedText id="mobile.login.with" style={[sectionLabel, styles.title]} />
      <View style={styles.row}>
        <FacebookSignInButton />
        <GoogleSignInButton />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  title: { marginTop: 24, fontWeight: '700' },
  row: { flexDirection: 'row' },
});
