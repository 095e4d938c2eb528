import type { ReactNode } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { Text } from '@/platform/text';
import { FormattedText, type FormattedTextProps } from '@/ui/FormattedText';

// Plain texts until the views of src/markdown are there.
type Props = { baseTextStyle?: StyleProp<TextStyle>; value: string; children?: ReactNode; [other: string]: unknown };

export const MarkdownView = ({ baseTextStyle, value }: Props) => <Text style={baseTextStyle}>{value}</Text>;
export const MarkdownEmoji = MarkdownView;
export const FormattedMarkdownText = ({
  id,
  defaultMessage,
  values,
  style,
}: FormattedTextProps & Record<string, unknown>) => (
  <FormattedText id={id} defaultMessage={defaultMessage} values={values} style={style} />
);
type MentionProps = { mentionName: string; textStyle?: StyleProp<TextStyle>; [other: string]: unknown };
export const AtMention = ({ mentionName, textStyle }: MentionProps) => (
  <Text style={textStyle}>{`@${mentionName}`}</Text>
);
