import { useState } from 'react';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Question, type QuestionProps } from '@/ui/forms/Question';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';

export type RadioQuestionProps = QuestionProps & {
  onItemSelected: (name: string, choice: string) => void;
  /** The choice that is selected at first. */
  activeValue?: string | null;
};

/** A question with one answer; without a title it is a plain list of options. */
export function RadioQuestion({ onItemSelected, activeValue = null, ...rest }: RadioQuestionProps) {
  const storeTheme = useSelector(getTheme);
  const { question, totalQuestionCount = 1, theme = storeTheme } = rest;
  const [chosen, setChosen] = useState(activeValue);
  const [shown, setShown] = useState(question);

  if (shown !== question) {
    setShown(question);
    if (totalQuestionCount > 1) setChosen(null);
  }

  return (
    <Question
      {...rest}
      theme={theme}
      role="radio"
      isSelected={(choice) => choice === chosen}
      // The mark keeps its place, so that the text never moves.
      renderMark={(selected) => (
        <AmbrellIcon
          name="check-symbol-regular"
          size={18}
          color={theme.colors.primaryMain}
          style={{ opacity: selected ? 1 : 0 }}
        />
      )}
      onPress={(choice) => {
        setChosen(choice);
        onItemSelected(question.name, choice);
      }}
    />
  );
}
