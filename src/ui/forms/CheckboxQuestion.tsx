import { useState } from 'react';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Question, type QuestionProps } from '@/ui/forms/Question';
import { CheckMark } from '@/ui/kit/CheckMark';

export type CheckboxQuestionProps = QuestionProps & {
  /** Gets the ticked choices in the order in which they were ticked. */
  onItemSelected: (name: string, choices: string[]) => void;
  /** The choices that are ticked at first. */
  activeValues?: string[];
};

/** A question with several answers. */
export function CheckboxQuestion({ onItemSelected, activeValues = [], ...rest }: CheckboxQuestionProps) {
  const storeTheme = useSelector(getTheme);
  const { question, totalQuestionCount = 1, theme = storeTheme } = rest;
  const [ticked, setTicked] = useState(activeValues);
  const [shown, setShown] = useState(question);

  if (shown !== question) {
    setShown(question);
    if (totalQuestionCount > 1) setTicked([]);
  }

  return (
    <Question
      {...rest}
      theme={theme}
      role="checkbox"
      isSelected={(choice) => ticked.includes(choice)}
      renderMark={(selected) => <CheckMark isActive={selected} theme={theme} />}
      onPress={(choice) => {
        const next = ticked.includes(choice) ? ticked.filter((other) => other !== choice) : [...ticked, choice];
        setTicked(next);
        onItemSelected(question.name, next);
      }}
    />
  );
}
