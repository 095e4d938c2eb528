import { Image, ScrollView, useWindowDimensions, View } from 'react-native';
import { useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import { usePreventDoubleTap } from '@/common/timing';
import { getTheme } from '@/entities/preferences/selectors';
import { getCloseButton } from '@/shell/navigation/close-button';
import { showModal } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { Button } from '@/ui/kit/Button';
import { readingColumn } from '@/ui/layout/columns';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';

/** Stands in place of what only people of a known company may use. */
export function CompanyVerificationPrompt() {
  const theme = useSelector(getTheme);
  const { textMuted } = theme.colors;
  const { headerV3, description, sectionLabel } = globalStylesWithTheme(theme);
  const width = Math.min(useWindowDimensions().width, readingColumn.maxWidth);
  const start = usePreventDoubleTap(async () => {
    const closeButton = await getCloseButton(theme);
    await showModal('VerifyEmailSubmit', '', { closeButton });
  });
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={readingColumn}>
      <Image
        source={require('../../../assets/images/illustration/banner-verify.png')}
        resizeMode="cover"
        style={{ width, height: width * General.COMPONENT_LANDSCAPE_RATIO }}
      />
      <View style={{ margin: 24, paddingBottom: 16 }}>
        <FormattedText id="user.company.verification.deserve_more" style={sectionLabel} />
        <FormattedText id="user.company.verification.title" accessibilityRole="header" style={headerV3} />
        <View style={{ gap: 4, marginBottom: 32 }}>
          {(['1', '2', '3'] as const).map((number) => (
            <FormattedText
              key={number}
              id={`user.company.verification.instruction.${number}` as const}
              style={[description, { color: textMuted, paddingVertical: 10 }]}
            />
          ))}
        </View>
        <Button id="user.company.verification.start" theme={theme} onPress={start} />
      </View>
    </ScrollView>
  );
}
