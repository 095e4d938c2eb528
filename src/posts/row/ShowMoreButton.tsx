import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { t } from '@/i18n/t';
import { Text } from '@/platform/text';
import { Gradient } from '@/platform/widgets/Gradient';
import { FormattedText } from '@/ui/FormattedText';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type ShowMoreButtonProps = {
  /** Whether there is more to show; else it offers to show less again. */
  showMore?: boolean;
  highlight?: boolean;
  /** What the text stands on. */
  backgroundColor?: string;
  onPress: () => void;
};

const MORE = { id: t('post_info.message.show_more') };
const LESS = { id: t('post_info.message.show_less') };

/** The bar under a long text, which fades into it. */
export function ShowMoreButton(props: ShowMoreButtonProps) {
  const { showMore = true, highlight = false, onPress } = props;
  const theme = useSelector(getTheme);
  const { colors } = theme;
  const { backgroundColor = colors.absoluteLight } = props;
  const style = getStyleSheet(theme);
  const fade = highlight
    ? [0, 0.15, 0.5].map((opacity) => changeOpacity(colors.secondaryMain, opacity))
    : [0, 0.75, 1].map((opacity) => changeOpacity(backgroundColor, opacity));
  return (
    <View>
      {showMore && <Gradient colors={fade} locations={[0, 0.7, 1]} style={style.fade} />}
      <View style={[style.row, showMore ? style.more : style.less]}>
        <View style={style.line} />
        <Touchable onPress={onPress} style={style.button}>
          <Text aria-hidden style={style.sign}>
            {showMore ? '+' : '-'}
          </Text>
          <FormattedText {...(showMore ? MORE : LESS)} style={style.text} />
        </Touchable>
        <View style={style.line} />
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => {
  const faint = changeOpacity(colors.textHighlighted, 0.2);
  return {
    fade: { height: 50, position: 'absolute', top: -50, width: '100%' },
    row: { alignItems: 'center', flexDirection: 'row', marginBottom: 10 },
    more: { top: -7.5 },
    less: { top: 10 },
    line: { backgroundColor: faint, flex: 1, height: 1 },
    button: {
      alignItems: 'center',
      backgroundColor: colors.absoluteLight,
      borderColor: faint,
      borderRadius: 4,
      borderWidth: 1,
      flexDirection: 'row',
      height: 37,
      paddingHorizontal: 10,
    },
    sign: { color: colors.stateInfo, fontSize: 16, fontWeight: '500', marginRight: 8 },
    text: { color: colors.stateInfo, fontSize: 13, fontWeight: '500' },
  };
});
