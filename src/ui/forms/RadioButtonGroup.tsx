import { View } from 'react-native';
import { RadioButton, type RadioButtonProps } from '@/ui/forms/RadioButton';

export type RadioOption = Pick<RadioButtonProps, 'label' | 'value' | 'checked' | 'disabled'>;

export type RadioButtonGroupProps = {
  name: string;
  options?: readonly RadioOption[];
  onSelect?: (value: string) => void;
};

/** A list of choices. Which of them is checked is up to the caller. */
export function RadioButtonGroup({ name, options = [], onSelect }: RadioButtonGroupProps) {
  return (
    <View accessibilityRole="radiogroup">
      {options.map((option) => (
        <RadioButton key={`${name}-${option.value}`} {...option} onCheck={onSelect} />
      ))}
    </View>
  );
}
