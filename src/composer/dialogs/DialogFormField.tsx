import type { DialogElement } from '@/client/records';
import type { DialogValue } from '@/composer/dialogs/check-element';
import { DialogRadioField } from '@/composer/dialogs/DialogRadioField';
import { DialogSwitchField } from '@/composer/dialogs/DialogSwitchField';
import { DialogTextField } from '@/composer/dialogs/DialogTextField';
import { AutocompleteSelector } from '@/ui/forms/AutocompleteSelector';

export type DialogFieldProps = {
  element: DialogElement;
  value: DialogValue;
  errorText?: string;
  onChange: (value: DialogValue) => void;
};

/** The field for an element. Of a kind that is not known nothing is drawn, and its default is sent. */
export function DialogFormField(props: DialogFieldProps) {
  const { element, value, errorText, onChange } = props;
  switch (element.type) {
    case 'text':
    case 'textarea':
      return <DialogTextField {...props} />;
    case 'select':
      return (
        <AutocompleteSelector
          label={element.display_name}
          placeholder={element.placeholder ?? ''}
          dataSource={element.data_source}
          options={element.options}
          selected={element.options?.find((option) => option.value === value)}
          onSelected={(chosen) => onChange(chosen.value)}
          optional={element.optional}
          showRequiredAsterisk
          roundedBorders={false}
          helpText={element.help_text}
          errorText={errorText}
        />
      );
    case 'radio':
      return <DialogRadioField {...props} />;
    case 'bool':
      return <DialogSwitchField {...props} />;
    default:
      return null;
  }
}
