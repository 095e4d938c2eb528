import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { openCompanyPage } from '@/board/open-pages';
import { usePreventDoubleTap } from '@/common/timing';
import type { Theme } from '@/entities/preferences/theme';
import { Text } from '@/platform/text';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

type Place = { theme: Theme; containerStyle?: StyleProp<ViewStyle> };

/** The company of somebody who has proved to work there. */
function UserCompanyName({
  theme,
  userTeamName,
  onPress,
  containerStyle,
}: Place & { userTeamName: string; onPress?: () => void }) {
  return (
    <Touchable disabled={!onPress} onPress={onPress} style={[styles.row, containerStyle]}>
      <Text numberOfLines={1} style={globalStylesWithTheme(theme).bulletinCompanyName}>
        {userTeamName}
      </Text>
      <View style={styles.badge}>
        <AmbrellIcon name="verified-badge-filled" size={14} color={theme.colors.primaryMain} />
        <View style={styles.check}>
          <AmbrellIcon name="check-symbol-regular" size={8} color={theme.colors.absoluteWhite} />
        </View>
      </View>
    </Touchable>
  );
}

/** What somebody says to do for a living. */
function UserOccupationName({ theme, occupationName, containerStyle }: Place & { occupationName: string }) {
  return (
    <View style={[styles.row, containerStyle]}>
      <Text numberOfLines={1} style={globalStylesWithTheme(theme).bulletinUsername}>
        {occupationName}
      </Text>
      <View style={styles.badge}>
        <AmbrellIcon name="question-circle-regular" size={12} color={theme.colors.textDisabled} />
      </View>
    </View>
  );
}

/** What is known of the author of a post. Company and id come from the author's own record. */
export type AuthorInfo = {
  isVerifiedUser: boolean;
  userTeamName: string;
  userTeamId: string;
  occupationName: string;
};

/** The author's company, or else the occupation, or nothing. */
export function Affiliation({ author, theme, containerStyle }: Place & { author: AuthorInfo }) {
  const { isVerifiedUser, userTeamName, userTeamId, occupationName } = author;
  const goToCompanyProfile = usePreventDoubleTap(() => openCompanyPage(userTeamId, userTeamName));
  if (isVerifiedUser && userTeamName) {
    return (
      <UserCompanyName
        theme={theme}
        userTeamName={userTeamName}
        onPress={goToCompanyProfile}
        containerStyle={containerStyle}
      />
    );
  }
  if (!isVerifiedUser && occupationName) {
    return <UserOccupationName theme={theme} occupationName={occupationName} containerStyle={containerStyle} />;
  }
  return null;
}

const SHORT_NAME = 12;

/** Of a short name beside a long company or occupation little more than the first letter would be left. */
export const keepShortName = (name: string) => name.length <= SHORT_NAME && styles.whole;

const styles = StyleSheet.create({
  whole: { flexShrink: 0 },
  row: { flexDirection: 'row', alignItems: 'center', flexShrink: 1 },
  badge: { marginLeft: 4, alignItems: 'center', justifyContent: 'center' },
  check: { position: 'absolute' },
});
