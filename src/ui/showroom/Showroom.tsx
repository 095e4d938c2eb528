import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { RadioQuestion } from '@/ui/forms/RadioQuestion';
import { Collections } from '@/ui/showroom/Collections';
import { Controls } from '@/ui/showroom/Controls';
import { Foundations } from '@/ui/showroom/Foundations';
import { Pictures } from '@/ui/showroom/Pictures';
import { type ThemeName, ThemePreview } from '@/ui/showroom/ThemePreview';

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
