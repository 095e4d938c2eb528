import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { FormattedText } from '@/ui/FormattedText';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type NewMessagesLineProps = {
  /** There may be older new messages that are not loaded. */
  moreMessages?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function NewMessagesLine({ moreMessages = false, style: ownStyle }: NewMessagesLineProps) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <View style={[style.row, ownStyle]}>
      <View style={style.rule} />
      <View style={style.box}>
        {moreMessages ? (
          <FormattedText id="mobile.posts_view.moreMsg" style={style.text} />
        ) : (
          <FormattedText id="posts_view.newMsg" style={style.text} />
        )}
      </View>
      <View style={style.rule} />
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { alignItems: 'center', flexDirection: 'row', height: 28 },
  rule: { backgroundColor: colors.secondaryMain, flex: 1, height: 1 },
  box: { marginHorizontal: 15 },
  text: { color: colors.secondaryMain, fontSize: 14 },
}));
