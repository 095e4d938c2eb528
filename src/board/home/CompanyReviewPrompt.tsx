import { Image, View } from 'react-native';
import { useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import { usePreventDoubleTap } from '@/common/timing';
import { getTheme } from '@/entities/preferences/selectors';
import { goToScreen } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { Button } from '@/ui/kit/Button';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

const PICTURE = require('../../../assets/images/illustration/company_rate.png');

/** Asks the user to review a company. */
export function CompanyReviewPrompt() {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const goToCompanies = usePreventDoubleTap(() => void goToScreen('CompanyList', ''));
  return (
    <View testID="review-prompt" style={style.card}>
      <FormattedText id="company.review.yet.title" accessibilityRole="header" style={style.title} />
      <FormattedText id="company.review.yet.description" style={style.text} />
      <Image aria-hidden source={PICTURE} resizeMode="contain" style={style.picture} />
      <Button id="button.go" theme={theme} onPress={goToCompanies} />
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  card: { gap: 8, padding: 24, paddingVertical: 16, marginBottom: 8, backgroundColor: colors.layoutTop },
  title: { ...Typography.Regular, fontWeight: '700', color: colors.textHighlighted, textAlign: 'center' },
  text: { ...Typography.Mini, color: colors.textMuted, textAlign: 'center' },
  picture: { width: '100%', height: undefined, aspectRatio: 1 / General.COMPONENT_LANDSCAPE_RATIO },
}));
