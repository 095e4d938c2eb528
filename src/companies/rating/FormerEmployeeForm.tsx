import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import { usePreventDoubleTap } from '@/common/timing';
import {
  FORMER_EMPLOYEE_SCHEMA_EN,
  FORMER_EMPLOYEE_SCHEMA_JA,
  type FormerEmployeeAnswers,
  type QuestionId,
} from '@/companies/rating/former-employee';
import { PickerField } from '@/companies/rating/PickerField';
import type { RateCompanyProps } from '@/companies/rating/RateCompany';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { isJapanLocale } from '@/shell/device/locale';
import { flashMessage, goToScreen } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { Button } from '@/ui/kit/Button';
import { formColumn } from '@/ui/layout/columns';
import { useKeepChanges } from '@/ui/screens/useKeepChanges';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';

export type FormerEmployeeFormProps = Omit<RateCompanyProps, 'formerEmployeeForm'> & {
  displayName?: string;
};

/** Asks about the time at a company that is not the user's own, before it is rated. */
export function FormerEmployeeForm({ componentId, displayName = '', ...company }: FormerEmployeeFormProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const { headerV3, description } = globalStylesWithTheme(theme);
  const [questions] = useState(() => (isJapanLocale() ? FORMER_EMPLOYEE_SCHEMA_JA : FORMER_EMPLOYEE_SCHEMA_EN));
  const [answers, setAnswers] = useState<Partial<Record<QuestionId, string>>>({});
  const values = { companyName: displayName };
  useKeepChanges(componentId, Object.keys(answers).length > 0);

  const confirm = usePreventDoubleTap(() => {
    const missing = questions.find(({ id }) => !answers[id]);
    if (missing) {
      const { label, label_i18n_id } = missing;
      const firstUnfilledFieldName = label_i18n_id ? intl.formatMessage({ id: label_i18n_id }) : label;
      const message = intl.formatMessage({ id: 'mobile.flash_message.fill_form' }, { firstUnfilledFieldName });
      flashMessage(General.FEEDBACK_TYPES.WARN, '', message, 'mobile.flash_message.heyy');
      return;
    }
    const { resignation_date, duration = '', division = '', resignation_reason = '' } = answers;
    const formerEmployeeForm: FormerEmployeeAnswers = {
      resignation_date: Number(resignation_date),
      duration,
      division,
      resignation_reason,
    };
    void goToScreen('RateCompany', '', { ...company, formerEmployeeForm });
  });

  return (
    <BackgroundContainer>
      <ScrollView contentContainerStyle={[formColumn, { flexGrow: 1, padding: 16, gap: 16 }]}>
        <FormattedText id="company.former_employee.title" values={values} accessibilityRole="header" style={headerV3} />
        <FormattedText id="company.former.employee.description" values={values} style={description} />
        {questions.map((schema) => (
          <PickerField
            key={schema.id}
            schema={schema}
            onPickedItem={({ id, value }) => setAnswers((given) => ({ ...given, [id]: value }))}
          />
        ))}
        <View style={{ flex: 1, justifyContent: 'flex-end', paddingBottom: 8 }}>
          <Button id="confirm" theme={theme} onPress={confirm} />
        </View>
      </ScrollView>
    </BackgroundContainer>
  );
}
