import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { usePreventDoubleTap } from '@/common/timing';
import { getCurrentUser } from '@/entities/base';
import { getTheme } from '@/entities/preferences/selectors';
import { getPositionNameId, hasEmploymentInfo } from '@/entities/users/helpers';
import { getCurrentUserIndustryName, getCurrentUserOccupationName } from '@/entities/users/selectors';
import { Text } from '@/platform/text';
import { SettingsSection } from '@/settings/rows/SettingsSection';
import { goToScreen } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { globalStylesWithTheme, Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

/** What the user works as. */
export function EmploymentSection() {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const text = [globalStylesWithTheme(theme).pinTextStyle, style.shrinking];
  const user = useSelector(getCurrentUser);
  const industryName = useSelector(getCurrentUserIndustryName);
  const occupationName = useSelector(getCurrentUserOccupationName);
  const positionName = hasEmploymentInfo(user) && getPositionNameId(user);
  const goToEmplpoymentInfo = usePreventDoubleTap(() => void goToScreen('EmploymentInfoQuestionnare', ''));
  return (
    <SettingsSection headerId="mobile.user_info.working_field">
      <Touchable onPress={goToEmplpoymentInfo} style={style.block} testID="working-field">
        <View style={style.texts}>
          {positionName ? (
            <>
              <View style={style.line}>
                <Text numberOfLines={1} style={text}>
                  {industryName}
                </Text>
                <View style={style.dot} />
                <Text numberOfLines={1} style={text}>
                  {occupationName}
                </Text>
              </View>
              <FormattedText id={positionName} defaultMessage="" style={style.description} />
            </>
          ) : (
            <>
              <FormattedText id="mobile.profile.edit_info" style={text} />
              <FormattedText id="mobile.profile.edit_employment_info" style={style.description} />
            </>
          )}
        </View>
        <AmbrellIcon name="pen-edit-regular" size={20} color={theme.colors.textDisabled} />
      </Touchable>
    </SettingsSection>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { textMuted } }) => ({
  block: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingVertical: 12 },
  texts: { flex: 1, gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  shrinking: { flexShrink: 1 },
  dot: { width: 4, height: 4, borderRadius: 2, backgroundColor: textMuted },
  description: { ...Typography.Mini, color: textMuted },
}));
