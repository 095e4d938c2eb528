import { useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { Preferences } from '@/client/constants/preferences';
import { useOneTask } from '@/common/useOneTask';
import { getCurrentUserId } from '@/entities/base';
import { savePreferences } from '@/entities/preferences/actions';
import { buildPreference } from '@/entities/preferences/helpers';
import { getTheme } from '@/entities/preferences/selectors';
import { useClose } from '@/platform/navigation';
import { getCurrentLocale } from '@/shell/device/locale';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';
import { RadioQuestion } from '@/ui/forms/RadioQuestion';
import { Button } from '@/ui/kit/Button';
import { formColumn } from '@/ui/layout/columns';
import { GlobalStyles } from '@/ui/styles/global-styles';
import { useNavigatorStyles } from '@/ui/theme/theme';

// Japanese comes with its own server, and the others are translated by half.
const LANGUAGES = [
  { name: 'English', locale: General.ENGLISH_LOCALE },
  { name: 'Монгол', locale: General.DEFAULT_LOCALE },
];
const QUESTION = { title: '', name: 'change_language', choices: LANGUAGES.map(({ name }) => name) };

/** The language of the app. It changes at once, and back when the server refuses it. */
export function ChangeLanguage({ componentId }: { componentId: string }) {
  const dispatch = useDispatch<Dispatch>();
  const showError = useErrorFlash();
  const theme = useSelector(getTheme);
  const userId = useSelector(getCurrentUserId);
  const locale = useSelector(getCurrentLocale);
  const [language, setLanguage] = useState('');
  const [isLoading, run] = useOneTask();
  const close = useClose();
  useNavigatorStyles(componentId, theme);

  const saveLanguagePreference = async () => {
    if (language !== locale) {
      const preference = buildPreference(Preferences.CATEGORY_LANGUAGE_SETTINGS, userId, userId, language);
      const { error } = await dispatch(savePreferences(userId, [preference]));
      if (error) return showError(error);
    }
    close();
  };

  return (
    <View style={{ ...formColumn, flex: 1, justifyContent: 'space-between', padding: 8 }}>
      <View style={{ padding: 8 }}>
        <RadioQuestion
          question={QUESTION}
          activeValue={LANGUAGES.find((row) => row.locale === locale)?.name}
          suffixCheckmark={false}
          disabled={isLoading}
          onItemSelected={(_, name) => setLanguage(LANGUAGES.find((row) => row.name === name)?.locale ?? '')}
        />
      </View>
      <View style={GlobalStyles.bottomButtonContainer}>
        <Button
          id="mobile.change"
          theme={theme}
          disabled={!language}
          loading={isLoading}
          onPress={() => run(saveLanguagePreference)}
        />
      </View>
    </View>
  );
}
