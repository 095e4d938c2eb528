import { useState } from 'react';
import { LayoutAnimation, View } from 'react-native';
import { useSelector } from 'react-redux';
import { formatPoint, getAveragePoint, RATING_CRITERIA } from '@/board/ratings/ratings';
import { Star, Stars } from '@/board/ratings/Stars';
import type { Votes } from '@/client/records';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export const STAR_RATING_VIEW_TYPE = { COMPANY_PROFILE: 0, POST: 1 } as const;

export type StarRatingViewProps = {
  /** Left out while they are not known. */
  statistics?: Partial<Votes> & { rated_count?: number };
  type?: number;
  /** Of a post: only the average shows at first. */
  isCollapsed?: boolean;
  isExpandable?: boolean;
};

/** How a company was rated: the average, and the points for each criterion. */
export function StarRatingView({ statistics, type, isCollapsed = false, isExpandable = false }: StarRatingViewProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const [isClosed, setIsClosed] = useState(isCollapsed);
  const average = getAveragePoint(statistics);
  const result = (
    <>
      <Text style={style.average}>{formatPoint(average)}</Text>
      <Stars value={average} size={20} />
    </>
  );

  if (type !== STAR_RATING_VIEW_TYPE.POST) {
    return (
      <View style={style.page}>
        <FormattedText id="company.review.result.ratings_and_review" accessibilityRole="header" style={style.heading} />
        <View style={style.result}>
          {result}
          <FormattedText
            id="mobile.routes.company.review.count"
            values={{ total: statistics?.rated_count ?? '~' }}
            style={style.count}
          />
        </View>
        <Points statistics={statistics} />
      </View>
    );
  }

  const handlePressButton = () => {
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    setIsClosed(!isClosed);
  };
  return (
    <View>
      <Touchable
        testID="review-rating"
        activeOpacity={1}
        disabled={!isExpandable}
        aria-expanded={isExpandable ? !isClosed : undefined}
        onPress={handlePressButton}
        style={style.result}
      >
        {result}
        {isExpandable && (
          <View style={style.chevron}>
            <AmbrellIcon
              name={isClosed ? 'chevron-small-down-regular' : 'chevron-small-up-regular'}
              size={20}
              color={theme.colors.textDisabled}
            />
          </View>
        )}
      </Touchable>
      {!isClosed && <Points statistics={statistics} />}
    </View>
  );
}

function Points({ statistics }: Pick<StarRatingViewProps, 'statistics'>) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <View style={style.points}>
      {RATING_CRITERIA.map(({ id, titleId }) => (
        <View key={id} style={style.point}>
          <Text style={style.value}>{formatPoint(statistics?.[id])}</Text>
          <Star size={14} />
          <FormattedText id={titleId} style={style.title} />
        </View>
      ))}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  page: { padding: 16 },
  heading: { ...Typography.Regular, color: colors.textHighlighted, marginBottom: 8 },
  result: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  average: { ...Typography.Large, fontWeight: '700', color: colors.textHighlighted, marginRight: 12 },
  count: { ...Typography.Mini, color: colors.textMuted, marginLeft: 12 },
  chevron: { flex: 1, alignItems: 'flex-end' },
  points: { borderLeftWidth: 2, borderLeftColor: colors.layoutDivider, paddingLeft: 16, marginVertical: 8, gap: 8 },
  point: { flexDirection: 'row', alignItems: 'center' },
  value: { ...Typography.Mini, fontWeight: '700', color: colors.textHighlighted, minWidth: 28 },
  title: { ...Typography.Mini, color: colors.textMuted, flex: 1, marginLeft: 12 },
}));
