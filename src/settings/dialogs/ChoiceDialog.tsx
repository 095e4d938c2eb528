import { useState } from 'react';
import { SettingsDialog, type SettingsDialogProps } from '@/settings/dialogs/SettingsDialog';
import { SettingsHint } from '@/settings/dialogs/SettingsHint';
import { RadioButtonGroup } from '@/ui/forms/RadioButtonGroup';

export type Choice = { value: string; label: string };

export type ChoiceDialogProps = Pick<SettingsDialogProps, 'title' | 'onClose'> & {
  name: string;
  choices: readonly Choice[];
  /** What holds now. */
  value: string;
  hint?: string;
  /** Hears of each tap, before anything is saved. */
  onChoose?: (value: string) => void;
  onSave: (value: string) => void;
};

/** Lets the user choose one of a few values. */
export function ChoiceDialog({ name, choices, value, hint, onChoose, onSave, ...dialog }: ChoiceDialogProps) {
  const [chosen, setChosen] = useState(value);
  return (
    <SettingsDialog {...dialog} onSave={() => onSave(chosen)}>
      <RadioButtonGroup
        name={name}
        options={choices.map((choice) => ({ ...choice, checked: choice.value === chosen }))}
        onSelect={(next) => {
          setChosen(next);
          onChoose?.(next);
        }}
      />
      {hint !== undefined && <SettingsHint>{hint}</SettingsHint>}
    </SettingsDialog>
  );
}
