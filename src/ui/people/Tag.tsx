import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { Theme } from '@/entities/preferences/theme';
import type { MessageId } from '@/i18n/formatter';
import { FormattedText } from '@/ui/FormattedText';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type TagProps = {
  id: MessageId;
  show?: boolean;
  /** Paler, for the title of a screen. */
  inTitle?: boolean;
  style?: StyleProp<ViewStyle>;
  theme: Theme;
};

/** A small label beside a name. */
export function Tag({ id, show = true, inTitle = false, style: ownStyle, theme }: TagProps) {
  if (!show) return null;
  const style = getStyleSheet(theme);
  return (
    <View style={[style.box, ownStyle]}>
      <FormattedText id={id} style={[style.text, inTitle && style.title]} />
    </View>
  );
}

type KindProps = Omit<TagProps, 'id'>;

export const BotTag = (props: KindProps) => <Tag id="post_info.bot" {...props} />;
export const GuestTag = (props: KindProps) => <Tag id="post_info.guest" {...props} />;

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { textHighlighted } }) => ({
  box: {
    alignSelf: 'center',
    backgroundColor: changeOpacity(textHighlighted, 0.15),
    borderRadius: 2,
    marginRight: 2,
    marginBottom: 1,
    marginLeft: 2,
    paddingVertical: 2,
    paddingHorizontal: 4,
  },
  text: { color: textHighlighted, fontSize: 10, fontWeight: '500' },
  title: { backgroundColor: changeOpacity(textHighlighted, 0.15), color: changeOpacity(textHighlighted, 0.6) },
}));
