import { useSelector } from 'react-redux';
import { getCurrentCompanyTeamId } from '@/entities/base';
import { getConfig } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { KeyboardScrollView } from '@/platform/keyboard';
import { ReferralInvitation } from '@/settings/referral/ReferralInvitation';
import { ReferralShareOptions } from '@/settings/referral/ReferralShareOptions';
import { FormattedText } from '@/ui/FormattedText';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { formColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { useNavigatorStyles } from '@/ui/theme/theme';

/** Brings colleagues and friends in. Each half needs what it works with: a company, and a link to the app. */
export function Referral({ componentId }: { componentId: string }) {
  const theme = useSelector(getTheme);
  const { headerV3, description } = globalStylesWithTheme(theme);
  const teamId = useSelector(getCurrentCompanyTeamId);
  const { AppDownloadLink } = useSelector(getConfig);
  useNavigatorStyles(componentId, theme);
  return (
    <BackgroundContainer>
      <ThemedStatusBar />
      <KeyboardScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{ ...formColumn, padding: 8, gap: 16 }}
      >
        <FormattedText id="referral.title" accessibilityRole="header" style={[headerV3, { marginHorizontal: 8 }]} />
        <FormattedText id="referral.description" style={[description, { marginHorizontal: 8 }]} />
        {teamId ? <ReferralInvitation screenId={componentId} teamId={teamId} /> : null}
        {AppDownloadLink ? <ReferralShareOptions appDownloadLink={AppDownloadLink} /> : null}
      </KeyboardScrollView>
    </BackgroundContainer>
  );
}
