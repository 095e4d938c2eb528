import type { ReactNode } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { usePreventDoubleTap } from '@/common/timing';
import { getCurrentUrl } from '@/entities/general/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { goToScreen } from '@/shell/navigation/navigation';
import { getCurrentServerUrl } from '@/shell/session/credentials';

export interface MarkdownTableImageProps {
  /** The address as it was written. */
  source: string;
  textStyle: StyleProp<TextStyle>;
  /** The description of the picture, drawn. */
  children: ReactNode;
}

/** A picture for which a table has no room: its description opens it. */
export function MarkdownTableImage({ source, textStyle, children }: MarkdownTableImageProps) {
  const serverURL = useSelector(getCurrentUrl);
  const intl = useIntl();
  const press = usePreventDoubleTap(async () => {
    const server = source.startsWith('/') ? serverURL || (await getCurrentServerUrl()) : '';
    const title = intl.formatMessage({ id: 'mobile.routes.tableImage' });
    await goToScreen('TableImage', title, { imageSource: `${server ?? ''}${source}` });
  });
  return (
    <Text accessibilityRole="link" onPress={() => press()} style={textStyle}>
      {children}
    </Text>
  );
}
