import { useRef, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { useOneTask } from '@/common/useOneTask';
import { getCurrentUser } from '@/entities/base';
import { getTheme } from '@/entities/preferences/selectors';
import { sendEmailInvitesToTeam } from '@/entities/teams/actions';
import { useIntl } from '@/i18n/IntlProvider';
import { useClose } from '@/platform/navigation';
import { completeAddresses, readAddresses } from '@/settings/referral/addresses';
import { flashMessage } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';
import { FormTextInput, type FormTextInputHandle } from '@/ui/forms/FormTextInput';
import { Button } from '@/ui/kit/Button';
import { useKeepChanges } from '@/ui/screens/useKeepChanges';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';

/** Invites colleagues by mail into the company's own team. */
export function ReferralInvitation({ screenId, teamId }: { screenId: string; teamId: string }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const showError = useErrorFlash();
  const theme = useSelector(getTheme);
  const { headerV2, description } = globalStylesWithTheme(theme);
  const email = useSelector(getCurrentUser)?.email ?? '';
  const registeredDomainName = email.split('@').slice(1).join('@');
  const field = useRef<FormTextInputHandle>(null);
  const text = useRef('');
  const [hasText, setHasText] = useState(false);
  const [isLoading, run] = useOneTask();
  const close = useClose();
  useKeepChanges(screenId, hasText);

  const handleChangeInput = (next: string) => {
    const completed = completeAddresses(text.current, next, registeredDomainName);
    text.current = completed;
    setHasText(completed !== '');
    if (completed !== next) field.current?.setText(completed);
  };

  const handlePressInvite = () => {
    const emails = readAddresses(text.current);
    if (!emails.length) return field.current?.focus();
    void run(async () => {
      const { error } = await dispatch(sendEmailInvitesToTeam(teamId, emails));
      if (error) return showError(error);
      const id = 'mobile.flash_message.invitation_sent';
      flashMessage(General.FEEDBACK_TYPES.SUCCESS, '', '', `${id}_success`, `${id}_desc`);
      close();
    });
  };

  return (
    <View>
      <FormattedText
        id="referral.invite.title"
        accessibilityRole="header"
        style={[headerV2, { marginHorizontal: 8 }]}
      />
      <FormattedText id="referral.invite.description" style={[description, { marginHorizontal: 8 }]} />
      <FormTextInput
        inputRef={field}
        multiline
        placeholder={intl.formatMessage({ id: 'referral.invite.email.placeholder' })}
        keyboardType="email-address"
        returnKeyType="done"
        submitBehavior="submit"
        onChangeText={handleChangeInput}
        onSubmitEditing={handlePressInvite}
      />
      <View style={{ margin: 8 }}>
        <Button id="mobile.referral.send_invitation" theme={theme} loading={isLoading} onPress={handlePressInvite} />
      </View>
    </View>
  );
}
