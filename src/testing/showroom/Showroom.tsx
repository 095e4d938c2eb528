import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Collections } from '@/testing/showroom/Collections';
import { Controls } from '@/testing/showroom/Controls';
import { Foundations } from '@/testing/showroom/Foundations';
import { Pictures } from '@/testing/showroom/Pictures';
import { type ThemeName, ThemePreview } from '@/testing/showroom/ThemePreview';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { RadioQuestion } from '@/ui/forms/RadioQuestion';

const THEMES = { name: 'theme', title: '', choices: ['light', 'dark'] };

/** Every piece of the kit in its states, for looking at them and for tests. Shows nothing to users. */
export function Showroom({ theme: initialTheme = 'light' }: { theme?: ThemeName }) {
  const [theme, setTheme] = useState(initialTheme);
  if (!globalThis.BREVLO_CONFIG?.testing) return null;
  return (
    <ThemePreview theme={theme}>
      <BackgroundContainer>
        <ScrollView testID="showroom" contentContainerStyle={{ paddingBottom: 48 }}>
          <ThemeChoice theme={theme} onChange={setTheme} />
          <Controls />
          <Collections />
          <Pictures />
          <Foundations />
        </ScrollView>
      </BackgroundContainer>
    </ThemePreview>
  );
}

function ThemeChoice({ theme, onChange }: { theme: ThemeName; onChange: (theme: ThemeName) => void }) {
  const shown = useSelector(getTheme);
  return (
    <View style={{ paddingHorizontal: 16, paddingTop: 16 }}>
      <RadioQuestion
        question={THEMES}
        theme={shown}
        suffixCheckmark={false}
        activeValue={theme}
        onItemSelected={(_, choice) => onChange(choice === 'dark' ? 'dark' : 'light')}
      />
    </View>
  );
}
