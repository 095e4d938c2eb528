import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { MilestoneStep, STEP_TYPE } from '@/auth/verification/MilestoneStep';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { UserRecord } from '@/client/records';
import { usePreventDoubleTap } from '@/common/timing';
import { getCurrentUser } from '@/entities/base';
import { hideUserProfileMilestoneFromHome } from '@/entities/preferences/actions';
import { getHidePreferences, getTheme } from '@/entities/preferences/selectors';
import { isUnknownDomain, isUserEmailsCompleted, isUserRegisteredByPrivateEmail } from '@/entities/users/helpers';
import { useIntl } from '@/i18n/IntlProvider';
import { goToScreen } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Divider } from '@/ui/kit/Divider';
import { TextButton } from '@/ui/kit/TextButton';
import { globalStylesWithTheme, Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

/** Registered with the company's address: a private one keeps the account when the person leaves the company. */
const SECURE_ACCOUNT = {
  title: 'user.milestone.secure_title',
  description: 'user.milestone.secure_description',
  steps: ['user.milestone.regiter_account', 'user.milestone.personal_email', 'user.milestone.secure_account'],
  current: undefined,
  next: 'shield-regular',
  button: 'user.milestone.secure_button',
  type: General.VERIFY_EMAIL_PRIVATE,
} as const;

const ALL_ACCESS = {
  title: 'user.milestone.all_access_title',
  description: 'user.milestone.all_access_description',
  steps: ['user.milestone.trusted_member', 'user.milestone.verify_employment', 'user.milestone.get_all_access'],
  current: 'briefcase',
  next: 'user-multiple-regular',
  button: 'user.milestone.all_access_button',
  type: General.VERIFY_EMAIL_COMPANY,
} as const;

/** The company is new to the server, whose people look at it first. */
const VERIFYING_DOMAIN = {
  title: 'user.milestone.unknown_domain_title',
  description: 'user.milestone.unknown_domain_description',
  steps: ['user.milestone.created_account', 'user.milestone.verifying_domain', 'user.milestone.trusted_member'],
  current: 'loader-regular',
  next: 'user-check-regular',
  button: 'user.milestone.verifying_domain_button',
  type: undefined,
} as const;

function getMilestone(user: UserRecord) {
  if (isUnknownDomain(user)) return VERIFYING_DOMAIN;
  return isUserRegisteredByPrivateEmail(user) ? ALL_ACCESS : SECURE_ACCOUNT;
}

/** Shows how far an account has come, until it has a private and a company address. */
export function VerificationMilestoneCard({ showCloseButton = false }: { showCloseButton?: boolean }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const user = useSelector(getCurrentUser);
  const isHidden = Boolean(useSelector(getHidePreferences)) && showCloseButton;
  const goToVerification = usePreventDoubleTap((type: string) => void goToScreen('VerifyEmailSubmit', '', { type }));
  if (!user || isUserEmailsCompleted(user) || isHidden) return null;

  const { colors } = theme;
  const style = getStyleSheet(theme);
  const { title, description, steps, current, next, button, type } = getMilestone(user);
  const [previousName, currentName, nextName] = steps.map((id) => intl.formatMessage({ id }));
  const onPress = type && (() => goToVerification(type));
  return (
    <View style={style.card} testID="milestones">
      <View style={style.titleRow}>
        <FormattedText id={title} style={style.title} />
        {showCloseButton && (
          <Touchable
            accessibilityLabel={intl.formatMessage({ id: 'close' })}
            onPress={() => dispatch(hideUserProfileMilestoneFromHome(user.id))}
          >
            <AmbrellIcon name="close-cross-regular" size={22} color={colors.textMuted} />
          </Touchable>
        )}
      </View>
      <FormattedText id={description} style={style.description} />
      <View style={style.steps}>
        <MilestoneStep name={previousName ?? ''} type={STEP_TYPE.PREVIOUS} showLeftNotch={false} />
        <MilestoneStep
          name={currentName ?? ''}
          type={STEP_TYPE.CURRENT}
          index={2}
          glyph={current}
          primaryColor={type ? colors.primaryMain : colors.stateAlert}
          onPress={onPress}
        />
        <MilestoneStep name={nextName ?? ''} glyph={next} />
      </View>
      <View style={style.action}>
        <Divider color={colors.layoutDivider} />
        {onPress ? (
          <TextButton
            id={button}
            onPress={onPress}
            containerStyle={style.button}
            style={style.buttonText}
            iconStyle={{ color: colors.primaryMain }}
          />
        ) : (
          <FormattedText id={button} style={[globalStylesWithTheme(theme).titleMini, style.wait]} />
        )}
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  card: { backgroundColor: colors.layoutTop, paddingHorizontal: 8 },
  titleRow: { flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: 8, marginTop: 8 },
  title: { ...Typography.Small, fontWeight: '700', color: colors.textHighlighted, flexShrink: 1 },
  description: { ...Typography.Mini, color: colors.textMuted, paddingHorizontal: 8, marginTop: 4 },
  steps: { flexDirection: 'row', marginVertical: 8, marginLeft: 4, marginRight: 16 },
  action: { margin: 8 },
  button: { justifyContent: 'space-between' },
  buttonText: { ...Typography.Mini, fontWeight: '700', color: colors.primaryMain },
  wait: { paddingVertical: 12 },
}));
