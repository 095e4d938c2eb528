import type { ReactNode } from 'react';
import { LayoutAnimation, View } from 'react-native';
import type { Theme } from '@/entities/preferences/theme';
import { Text } from '@/platform/text';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

export type SurveyQuestion = {
  title: string;
  name: string;
  choices: string[];
  colCount?: number;
  isRequired?: boolean;
};

export type QuestionProps = {
  question: SurveyQuestion;
  questionNumber?: number;
  totalQuestionCount?: number;
  disabled?: boolean;
  /** The theme of the store when left out. */
  theme?: Theme;
  /** Drawn between the title and the choices. */
  additionalInfo?: ReactNode;
  /** Puts the mark before the text instead of after it. */
  suffixCheckmark?: boolean;
};

type ChoicesProps = QuestionProps & {
  theme: Theme;
  role: 'radio' | 'checkbox';
  isSelected: (choice: string) => boolean;
  renderMark: (selected: boolean) => ReactNode;
  onPress: (choice: string) => void;
};

/** A question with its choices, one a row. What may be chosen is up to the caller. */
export function Question({
  question: { title, choices },
  questionNumber = 1,
  totalQuestionCount = 1,
  disabled = false,
  theme,
  additionalInfo,
  suffixCheckmark = true,
  role,
  isSelected,
  renderMark,
  onPress,
}: ChoicesProps) {
  const styles = globalStylesWithTheme(theme);
  const isOnly = questionNumber === 1 && totalQuestionCount === 1;
  return (
    <View role={role === 'radio' ? 'radiogroup' : 'group'} accessibilityLabel={title || undefined}>
      {title ? <Text style={styles.pinTextStyle}>{isOnly ? title : `${questionNumber}. ${title}`}</Text> : null}
      {additionalInfo}
      {choices.map((choice, index) => {
        const selected = isSelected(choice);
        const color = selected ? theme.colors.primaryMain : theme.colors.textMuted;
        return (
          <Touchable
            key={`${choice}_${index}`}
            accessibilityRole={role}
            accessibilityLabel={choice}
            aria-checked={selected}
            disabled={disabled}
            activeOpacity={0.85}
            onPress={() => {
              LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
              onPress(choice);
            }}
            style={[styles.checkboxButtonContainer, row]}
          >
            {suffixCheckmark ? renderMark(selected) : null}
            <Text style={[styles.titleMini, text, { color }]}>{choice}</Text>
            {suffixCheckmark ? null : renderMark(selected)}
          </Touchable>
        );
      })}
    </View>
  );
}

const row = { flexDirection: 'row', alignItems: 'center' } as const;
const text = { flex: 1, minWidth: 0, paddingHorizontal: 4 };
