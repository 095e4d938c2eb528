import { ScrollView, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { ViewTypes } from '@/client/constants/views';
import { getConfig } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { MarkdownView } from '@/markdown/view/MarkdownView';
import { popTopScreen } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { readingColumn } from '@/ui/layout/columns';
import { getMarkdownBlockStyles, getMarkdownTextStyles } from '@/ui/styles/markdown-styles';
import { changeOpacity, makeStyleSheetFromTheme, useNavigatorStyles } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const dismissBanner = (text: string) => ({ type: ViewTypes.ANNOUNCEMENT_BANNER, data: text });

/** All of the server's announcement, which can be hidden for good where the server allows that. */
export function ExpandedAnnouncementBanner({ componentId }: { componentId: string }) {
  const dispatch = useDispatch();
  const theme = useSelector(getTheme);
  const { BannerText = '', AllowBannerDismissal } = useSelector(getConfig);
  const style = getStyleSheet(theme);
  useNavigatorStyles(componentId, theme);

  const handleDismiss = () => {
    dispatch(dismissBanner(BannerText));
    popTopScreen(componentId);
  };

  return (
    <BackgroundContainer>
      <ScrollView style={{ flex: 1 }} contentContainerStyle={[readingColumn, style.text]}>
        <MarkdownView
          value={BannerText}
          baseTextStyle={style.words}
          textStyles={getMarkdownTextStyles(theme)}
          blockStyles={getMarkdownBlockStyles(theme)}
        />
      </ScrollView>
      {AllowBannerDismissal === 'true' && (
        <View style={style.bar}>
          <Touchable onPress={handleDismiss} style={[readingColumn, style.button]}>
            <FormattedText id="announcment_banner.dont_show_again" style={style.label} />
          </Touchable>
        </View>
      )}
    </BackgroundContainer>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { absoluteLight, textHighlighted } }) => ({
  text: { padding: 15 },
  words: { fontSize: 15, lineHeight: 20, color: textHighlighted },
  bar: { padding: 10, borderTopWidth: 1, borderTopColor: changeOpacity(textHighlighted, 0.2) },
  button: { padding: 15, borderRadius: 3, backgroundColor: absoluteLight },
  label: { fontSize: 15, fontWeight: '500', textAlign: 'center', color: textHighlighted },
}));
