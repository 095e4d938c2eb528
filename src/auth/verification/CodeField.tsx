import type { Ref } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { CodeCellInput } from '@/platform/widgets/CodeCellInput';
import type { CodeCellInputHandle } from '@/platform/widgets/types';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';

export const CODE_LENGTH = 6;

type CodeFieldProps = {
  value: string;
  onChange: (code: string) => void;
  onFilled: (code: string) => void;
  editable?: boolean;
  inputRef: Ref<CodeCellInputHandle>;
};

/** The digits that the server sends by mail. */
export function CodeField({ inputRef, ...rest }: CodeFieldProps) {
  const intl = useIntl();
  const { pinTextStyle, pinCellStyle, pinCellFocusedStyle } = globalStylesWithTheme(useSelector(getTheme));
  return (
    <View style={{ margin: 8 }}>
      <CodeCellInput
        {...rest}
        ref={inputRef}
        cells={CODE_LENGTH}
        spacing={8}
        textStyle={pinTextStyle}
        cellStyle={[pinCellStyle, { flex: 1, height: 54 }]}
        focusedCellStyle={pinCellFocusedStyle}
        accessibilityLabel={intl.formatMessage({ id: 'mobile.routes.code.noLanguage' })}
        testID="code"
      />
    </View>
  );
}
