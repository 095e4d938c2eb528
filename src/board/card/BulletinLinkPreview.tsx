import { type ReactElement, useEffect, useState } from 'react';
import { Image, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { usePreventDoubleTap } from '@/common/timing';
import { getOpenGraphMetadata } from '@/entities/posts/actions';
import { getOpenGraphMetadataForUrl } from '@/entities/posts/selectors';
import { isDarkTheme, type Theme } from '@/entities/preferences/theme';
import { CachedImage } from '@/platform/image';
import { dismiss } from '@/platform/keyboard';
import { Text } from '@/platform/text';
import { followLink } from '@/shell/links/links';
import { openWebPage } from '@/shell/links/web-page';
import type { StoreState } from '@/store/state';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const NO_PICTURE = require('../../../assets/images/link_preview_image.png');
const NO_TEXT = {
  light: require('../../../assets/images/link_preview_description-light.png'),
  dark: require('../../../assets/images/link_preview_description-dark.png'),
};

export type BulletinLinkPreviewProps = {
  url: string;
  theme: Theme;
  /** Shown when the page says nothing of itself. */
  missing?: ReactElement | null;
  onPermalinkPress?: (postId: string, teamName: string) => void;
};

/** Tells what the first link of a bulletin leads to. */
export function BulletinLinkPreview({ url, theme, missing = null, onPermalinkPress }: BulletinLinkPreviewProps) {
  const dispatch = useDispatch<Dispatch>();
  const style = getStyleSheet(theme);
  const page = useSelector((state: StoreState) => getOpenGraphMetadataForUrl(state, url));
  const [isLoaded, setIsLoaded] = useState(false);
  const isUnknown = !page;

  // The server reads the page: no other host learns who looks at the bulletin before the link is followed.
  useEffect(() => {
    if (!isUnknown) return;
    let isWanted = true;
    void dispatch(getOpenGraphMetadata(url)).then(() => isWanted && setIsLoaded(true));
    return () => {
      isWanted = false;
    };
  }, [dispatch, isUnknown, url]);

  const handlePress = usePreventDoubleTap(async () => {
    dismiss();
    if (!(await dispatch(followLink(url, onPermalinkPress)))) await openWebPage(url);
  });

  if (isUnknown && isLoaded) return missing;
  const picture = page?.images?.[0]?.url;
  return (
    <Touchable testID="bulletin-link" accessibilityRole="link" onPress={handlePress} style={style.box}>
      <CachedImage source={picture ? { uri: picture } : NO_PICTURE} placeholder={NO_PICTURE} style={style.picture} />
      {page ? (
        <View style={style.texts}>
          {page.site_name ? (
            <Text numberOfLines={2} style={style.site}>
              {page.site_name.toUpperCase()}
            </Text>
          ) : null}
          {page.title ? (
            <Text numberOfLines={2} style={style.title}>
              {page.title}
            </Text>
          ) : null}
        </View>
      ) : (
        <Image source={isDarkTheme(theme) ? NO_TEXT.dark : NO_TEXT.light} style={style.noText} />
      )}
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  box: { marginTop: 8, borderRadius: 8, overflow: 'hidden', backgroundColor: colors.layoutBottom },
  picture: { width: '100%', aspectRatio: 382 / 200 },
  texts: { padding: 12, gap: 4 },
  site: { ...Typography.Micro, color: colors.textMuted },
  title: { ...Typography.Mini, fontWeight: '700', color: colors.textHighlighted },
  noText: { width: '100%', height: 56, resizeMode: 'contain', margin: 8 },
}));
