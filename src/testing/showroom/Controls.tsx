import { useState } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { t } from '@/i18n/t';
import { Sample, Section } from '@/testing/showroom/Section';
import { CheckboxQuestion } from '@/ui/forms/CheckboxQuestion';
import { ErrorText } from '@/ui/forms/ErrorText';
import { FormTextInput } from '@/ui/forms/FormTextInput';
import { RadioQuestion } from '@/ui/forms/RadioQuestion';
import { SearchBar } from '@/ui/forms/SearchBar';
import { StepProgressBar } from '@/ui/forms/StepProgressBar';
import { TextInputWithLocalizedPlaceholder } from '@/ui/forms/TextInputWithLocalizedPlaceholder';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { BUTTON_TYPE, Button } from '@/ui/kit/Button';
import { CheckMark } from '@/ui/kit/CheckMark';
import { Divider } from '@/ui/kit/Divider';
import { TextButton } from '@/ui/kit/TextButton';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

const SAVE = { id: t('mobile.account.settings.save') };
const STATES = { ready: {}, disabled: { disabled: true }, loading: { loading: true } };
const FRUIT = { name: 'fruit', title: 'What do you work in?', choices: ['Design', 'Engineering', 'Sales'] };

export function Controls() {
  return (
    <>
      <Buttons />
      <Inputs />
      <Questions />
    </>
  );
}

function Buttons() {
  const theme = useSelector(getTheme);
  return (
    <Section title="Buttons">
      {Object.entries(BUTTON_TYPE).map(([kind, type]) =>
        Object.entries(STATES).map(([name, state]) => (
          <Sample key={`${kind} ${name}`} name={`${kind.toLowerCase()}, ${name}`}>
            <Button {...SAVE} {...state} type={type} theme={theme} />
          </Sample>
        )),
      )}
      <Sample name="text buttons">
        <View style={{ gap: 8 }}>
          <TextButton {...SAVE} />
          <TextButton {...SAVE} type={BUTTON_TYPE.SECONDARY} />
          <TextButton {...SAVE} loading />
        </View>
      </Sample>
      <Sample name="check marks and a divider">
        <View style={{ flexDirection: 'row', alignItems: 'center', gap: 16 }}>
          <CheckMark theme={theme} isActive />
          <CheckMark theme={theme} />
          <Divider color={theme.colors.layoutDivider} />
        </View>
      </Sample>
    </Section>
  );
}

function Inputs() {
  const theme = useSelector(getTheme);
  const styles = globalStylesWithTheme(theme);
  const [term, setTerm] = useState('');
  const [isHidden, setIsHidden] = useState(true);
  const eye = (
    <Touchable
      accessibilityLabel={isHidden ? 'Show password' : 'Hide password'}
      onPress={() => setIsHidden(!isHidden)}
      testID="showroom-eye"
    >
      <AmbrellIcon name={isHidden ? 'eye-reveal-regular' : 'eye-off-hide-regular'} style={styles.closeIcon} />
    </Touchable>
  );
  return (
    <Section title="Inputs">
      <View style={{ marginHorizontal: -8 }}>
        <FormTextInput placeholder="Email" keyboardType="email-address" inputStyle={styles.textInputV2} />
        <FormTextInput
          placeholder="Password"
          secureTextEntry={isHidden}
          additionalView={eye}
          inputStyle={styles.textInputV2}
        />
        <ErrorText error="Enter a valid email address" />
      </View>
      <Sample name="search">
        <SearchBar
          value={term}
          onChangeText={setTerm}
          onCancelButtonPress={() => setTerm('')}
          inputHeight={44}
          inputStyle={{ color: theme.colors.textHighlighted }}
          placeholderTextColor={theme.colors.textMuted}
        />
      </Sample>
      <Sample name="with a message as placeholder">
        <TextInputWithLocalizedPlaceholder
          placeholder={{ id: 'search_bar.search' }}
          placeholderTextColor={theme.colors.textDisabled}
          style={[styles.textInputContainer, styles.textInput, { padding: 12, minHeight: 46, marginVertical: 0 }]}
        />
      </Sample>
      <Sample name="steps 1 and 3 of 4">
        <View style={{ gap: 16, height: 24 }}>
          <View>
            <StepProgressBar current={0} />
          </View>
          <View>
            <StepProgressBar current={2} />
          </View>
        </View>
      </Sample>
    </Section>
  );
}

function Questions() {
  return (
    <Section title="Questions">
      <RadioQuestion question={FRUIT} suffixCheckmark={false} activeValue="Design" onItemSelected={() => {}} />
      <CheckboxQuestion question={FRUIT} suffixCheckmark={false} onItemSelected={() => {}} />
      <RadioQuestion question={FRUIT} disabled onItemSelected={() => {}} />
    </Section>
  );
}
