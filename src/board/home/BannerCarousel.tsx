import { useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { useSelector } from 'react-redux';
import { openCompanyPage } from '@/board/open-pages';
import { General } from '@/client/constants/general';
import type { OAuthAppRecord } from '@/client/records';
import { usePreventDoubleTap } from '@/common/timing';
import { AppConfig } from '@/config';
import { getCurrentCompanyTeamId, getTeam } from '@/entities/base';
import { getOAuthApps } from '@/entities/integrations/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { CachedImage } from '@/platform/image';
import { Pager } from '@/platform/widgets/Pager';
import { isJapanLocale } from '@/shell/device/locale';
import { openWebPage } from '@/shell/links/web-page';
import { goToScreen } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { readingColumn } from '@/ui/layout/columns';
import { Touchable } from '@/ui/touch/Touchable';

const MARGIN = 16;

/** The pictures were drawn for a window of this width. They keep their shape in every other. */
const DRAWN_WIDTH = 414;
const PICTURE_RATIO = (DRAWN_WIDTH * General.BANNER_RATIO - 2 * MARGIN) / (DRAWN_WIDTH - 2 * MARGIN);

type Banner = { id: string; imageName: string; label?: string; onPress?: () => void };

/** Pictures that lead to what can be done beside reading, one at a time. */
export function BannerCarousel() {
  const intl = useIntl();
  const { layoutDivider, primaryMain } = useSelector(getTheme).colors;
  const companyTeamId = useSelector(getCurrentCompanyTeamId);
  const companyName = useSelector((state: StoreState) => getTeam(state, companyTeamId)?.display_name) ?? '';
  const quizApp = useSelector((state: StoreState) => findQuizApp(getOAuthApps(state)));
  const window = useWindowDimensions();
  // Right from the start where the feed fills the window, so that the posts below do not move.
  const [width, setWidth] = useState(Math.min(window.width, readingColumn.maxWidth));

  const goToCompanyProfile = usePreventDoubleTap(() => {
    if (companyTeamId) openCompanyPage(companyTeamId, companyName);
    else void goToScreen('VerifyEmailSubmit', '', { type: General.VERIFY_EMAIL_COMPANY });
  });
  const goToInviteFriend = usePreventDoubleTap(() => void goToScreen('Referral', ''));
  const goToQuiz = usePreventDoubleTap(() => void openWebPage(quizApp?.callback_urls?.[0] ?? ''));

  const banners: Banner[] = [
    ...(quizApp ? [{ id: 'quiz', imageName: 'quiz', label: quizApp.name, onPress: goToQuiz }] : []),
    {
      id: 'company_rate',
      imageName: 'company_review',
      label: intl.formatMessage({ id: 'company.rating.title' }),
      onPress: goToCompanyProfile,
    },
    {
      id: 'invite_firend',
      imageName: 'invite_friend',
      label: intl.formatMessage({ id: 'mobile.profile.referral' }),
      onPress: goToInviteFriend,
    },
    { id: 'salary_rate', imageName: 'salary_rate' },
  ];
  const folder = isJapanLocale() ? AppConfig.BannerImagesLinkJapan : AppConfig.BannerImagesLink;
  const height = (width - 2 * MARGIN) * PICTURE_RATIO;
  // Whoever runs the app may have no pictures for them.
  if (!folder) return null;

  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <Pager
        testID="banners"
        showDots
        dotColor={layoutDivider}
        activeDotColor={primaryMain}
        style={{ height: height + 2 * MARGIN }}
      >
        {banners.map(({ id, imageName, label, onPress }) => {
          const picture = (
            <CachedImage source={{ uri: `${folder}${imageName}.png` }} style={{ height, borderRadius: 4 }} />
          );
          const place = { padding: MARGIN };
          return onPress ? (
            <Touchable key={`banner_${id}`} accessibilityLabel={label} onPress={onPress} style={place}>
              {picture}
            </Touchable>
          ) : (
            <View key={`banner_${id}`} style={place}>
              {picture}
            </View>
          );
        })}
      </Pager>
    </View>
  );
}

/** The quiz is the first of the apps that need no consent, which the store keeps as one list among the others. */
function findQuizApp(apps: object): OAuthAppRecord | undefined {
  const [first]: unknown[] = Object.values(apps);
  return Array.isArray(first) ? first.find((app) => typeof app === 'object' && app !== null) : undefined;
}
