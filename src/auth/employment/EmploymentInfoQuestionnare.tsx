import { useState } from 'react';
import { LayoutAnimation, ScrollView, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { EmploymentOptionCard } from '@/auth/employment/EmploymentOptionCard';
import { IndustryGrid, type Work } from '@/auth/employment/IndustryGrid';
import { useLogoutQuestion } from '@/auth/sign-up/useLogoutQuestion';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { useOneTask } from '@/common/useOneTask';
import { getCurrentUser, getCurrentUserId } from '@/entities/base';
import { EMPLOYMENT_QUESTIONNARE } from '@/entities/employment/questionnaire';
import { getTheme } from '@/entities/preferences/selectors';
import { loadMe, patchUser } from '@/entities/users/actions';
import { hasEmploymentInfo } from '@/entities/users/helpers';
import { useIntl } from '@/i18n/IntlProvider';
import { useClose } from '@/platform/navigation';
import { flashMessage, resetToChannel } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';
import { StepProgressBar } from '@/ui/forms/StepProgressBar';
import { Button } from '@/ui/kit/Button';
import { formColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { GlobalStyles, globalStylesWithTheme } from '@/ui/styles/global-styles';
import { useNavigatorStyles } from '@/ui/theme/theme';
import { useQuestionFrame } from '@/ui/touch/useQuestionFrame';

const STEPS = 2;

type EmploymentInfoQuestionnareProps = {
  componentId: string;
  /** The person is still joining, so the app opens afterwards. */
  resetNavigation?: boolean;
};

/** Asks what a person works as: first the industry with the occupation, then the position. */
export function EmploymentInfoQuestionnare({ componentId, resetNavigation = false }: EmploymentInfoQuestionnareProps) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const showError = useErrorFlash();
  const theme = useSelector(getTheme);
  const userId = useSelector(getCurrentUserId);
  const isJoining = !hasEmploymentInfo(useSelector(getCurrentUser));
  const { frame, focusTop } = useQuestionFrame();
  const [step, setStep] = useState(1);
  const [work, setWork] = useState<Work>({ industryId: null, occupationId: null });
  const [positionId, setPositionId] = useState<number | null>(null);
  const [loading, run] = useOneTask();
  const close = useClose();
  useNavigatorStyles(componentId, theme);
  useLogoutQuestion();

  const animate = () => LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);

  const save = async () => {
    const { industryId, occupationId } = work;
    if (industryId === null || occupationId === null || positionId === null) return;
    const answers = { industry_id: industryId, occupation_id: occupationId, position_id: positionId };
    const { error } = await dispatch(patchUser({ ...answers, id: userId }));
    if (error) return showError(error);
    const text = 'mobile.flash_message';
    flashMessage(General.FEEDBACK_TYPES.SUCCESS, '', '', `${text}.yess`, `${text}.employment_info_updated`);
    await dispatch(loadMe());
    if (resetNavigation) await resetToChannel();
    else close();
  };
  const handleNext = () => {
    if (step === STEPS) return void run(save);
    setStep(STEPS);
    focusTop();
  };

  const isAnswered = step === 1 ? work.occupationId !== null : positionId !== null;
  const question = step === 1 ? 'industry' : 'position';
  return (
    <View {...frame} style={[styles.page, { backgroundColor: theme.colors.layoutBottom }]}>
      <ThemedStatusBar />
      <ScrollView key={step} contentContainerStyle={{ ...formColumn, flexGrow: 1, padding: 16 }}>
        <FormattedText
          id={`mobile.employment_info.${question}.title` as const}
          accessibilityRole="header"
          style={[globalStylesWithTheme(theme).headerV3, { marginBottom: 12 }]}
        />
        {step === 1 ? (
          <IndustryGrid
            work={work}
            onChange={(next) => {
              animate();
              setWork(next);
            }}
          />
        ) : (
          EMPLOYMENT_QUESTIONNARE.position.form_values.map(({ id, nameId, name, imageUri }) => (
            <View key={id} style={{ flexDirection: 'row' }}>
              <EmploymentOptionCard
                label={intl.formatMessage({ id: nameId, defaultMessage: name })}
                imageUri={imageUri}
                isActive={id === positionId}
                onPress={() => setPositionId(id === positionId ? null : id)}
              />
            </View>
          ))
        )}
      </ScrollView>
      <View style={[GlobalStyles.bottomButtonContainer, formColumn, { paddingHorizontal: 16 }]}>
        <Button
          id="mobile.survey.next"
          values={{ current: step, total: STEPS }}
          theme={theme}
          disabled={!isAnswered}
          loading={loading}
          onPress={handleNext}
        />
      </View>
      {isJoining && <StepProgressBar current={2} />}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, outlineStyle: 'solid', outlineWidth: 0 } });
