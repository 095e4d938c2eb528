import { useState } from 'react';
import { Image, View } from 'react-native';
import { useSelector } from 'react-redux';
import { RelativeTime } from '@/board/RelativeTime';
import { getAveragePoint, getEmployeeTypeId } from '@/board/ratings/ratings';
import { Stars } from '@/board/ratings/Stars';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import type { CompanyReview } from '@/client/records';
import { isRefused, toError } from '@/common/errors';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Divider } from '@/ui/kit/Divider';
import { globalStylesWithTheme, Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const BADGE = require('../../../assets/images/verified-badge.png');

type CompanyReviewItemProps = {
  review: CompanyReview;
  /** Nobody knows whether the user's mark has arrived. */
  onUncertain: () => void;
};

/** What somebody has written about a company, without a name. */
export function CompanyReviewItem({ review, onUncertain }: CompanyReviewItemProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const { bulletinDot } = globalStylesWithTheme(theme);
  const { stateInfo, textDisabled, textMuted, layoutDivider } = theme.colors;
  const { voted, count, handleHelpfulPress } = useHelpfulVote(review, onUncertain);
  const average = getAveragePoint(review);
  const isCurrent = review.employee_type === General.EMPLOYEE_TYPE.CURRENT_EMPLOYEE;
  const isFormer = review.employee_type === General.EMPLOYEE_TYPE.FORMER_EMPLOYEE;
  const helpfulColor = voted ? stateInfo : textDisabled;

  return (
    <View testID="company-review">
      <View style={style.review}>
        <Text style={style.title}>{review.title}</Text>
        <View style={style.row}>
          <FormattedText
            id={getEmployeeTypeId(review.employee_type)}
            style={[style.author, { color: isCurrent ? stateInfo : textMuted }]}
          />
          {isCurrent && <Image aria-hidden source={BADGE} style={style.badge} />}
          {isFormer && <AmbrellIcon name="check-circle-regular" size={14} color={textDisabled} style={style.badge} />}
          <Text style={bulletinDot}>•</Text>
          <RelativeTime value={Number(new Date(review.create_at))} theme={theme} />
        </View>
        <View style={style.row}>
          <Text style={style.average}>{average}</Text>
          <Stars value={average} size={26} />
        </View>
        <Text style={style.description}>{review.description}</Text>
        <Touchable testID="review-helpful" aria-pressed={voted} onPress={handleHelpfulPress} style={style.helpful}>
          <AmbrellIcon name="like-thumbs-up" size={16} color={helpfulColor} />
          <FormattedText id="company.rate.helpful" values={{ count }} style={[style.author, { color: helpfulColor }]} />
        </Touchable>
      </View>
      <Divider color={layoutDivider} />
    </View>
  );
}

/** The user's mark shows at once. One that the server refuses is taken back. */
function useHelpfulVote({ id, vote_count = 0, voted: wasVoted = false }: CompanyReview, onUncertain: () => void) {
  const [voted, setVoted] = useState(wasVoted);
  const handleHelpfulPress = () => {
    const turn = () => setVoted((held) => !held);
    turn();
    Client4.updateHelpfulVote(id).catch((thrown) => {
      turn();
      // The server turns the mark over, too: pressed once more, it would be the opposite of what shows.
      if (!isRefused(toError(thrown))) onUncertain();
    });
  };
  return { voted, count: vote_count - Number(wasVoted) + Number(voted), handleHelpfulPress };
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  review: { padding: 16, paddingBottom: 4, gap: 4 },
  title: { ...Typography.Small, fontWeight: '700', color: colors.textHighlighted },
  row: { flexDirection: 'row', alignItems: 'center' },
  author: { ...Typography.Micro },
  badge: { width: 14, height: 14, marginLeft: 4 },
  average: { ...Typography.Regular, fontWeight: '700', color: colors.textHighlighted, marginRight: 8 },
  description: { ...Typography.Mini, color: colors.textHighlighted },
  helpful: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 8,
    marginLeft: -8,
    minHeight: 44,
    paddingHorizontal: 8,
  },
}));
