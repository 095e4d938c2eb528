import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { BulletinPostHeader } from '@/board/card/BulletinPostHeader';
import { CardActions } from '@/board/card/CardActions';
import { PlainMessage } from '@/board/card/PlainMessage';
import { getShownText } from '@/board/card/shown-text';
import type { BulletinPostBinding } from '@/board/card/useBulletinPostBinding';
import { useThreadPress } from '@/board/card/useThreadPress';
import { openCompanyPage } from '@/board/open-pages';
import { getEmployeeTypeId, RATING_CRITERIA } from '@/board/ratings/ratings';
import { STAR_RATING_VIEW_TYPE, StarRatingView } from '@/board/ratings/StarRatingView';
import type { PostRecord } from '@/client/records';
import { usePreventDoubleTap } from '@/common/timing';
import { toText } from '@/common/to-text';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { getMessageStyles } from '@/posts/row/message-styles';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { TeamIcon } from '@/ui/images/TeamIcon';
import { Divider } from '@/ui/kit/Divider';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type CompanyReviewPostProps = { binding: BulletinPostBinding; isBulletinHeader?: boolean };

/** The review of a company as a card. It is anonymous, whoever has posted it. */
export function CompanyReviewPost({ binding, isBulletinHeader = false }: CompanyReviewPostProps) {
  const { post, commentCount } = binding;
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const { teamId, teamName, employeeType, votes } = readReview(post);
  const { text, isCut } = getShownText(post, isBulletinHeader);
  const handlePress = useThreadPress(post);
  const goToReviewCompanyProfile = usePreventDoubleTap(() => openCompanyPage(teamId, teamName));

  const body = (
    <>
      {post.title ? <Text style={style.title}>{post.title}</Text> : null}
      <View style={style.rate}>
        <Text style={style.rated}>
          <FormattedText id={getEmployeeTypeId(employeeType)} />
          <FormattedText id="company.employee_type.rated" />
        </Text>
        <Touchable testID="reviewed-company" onPress={goToReviewCompanyProfile} style={style.company}>
          <TeamIcon teamId={teamId} styleContainer={style.icon} />
          <Text numberOfLines={1} style={style.companyName}>
            {teamName}
          </Text>
        </Touchable>
      </View>
      <StarRatingView
        statistics={votes}
        type={STAR_RATING_VIEW_TYPE.POST}
        isCollapsed={!isBulletinHeader}
        isExpandable={!isBulletinHeader}
      />
      {text ? (
        <PlainMessage text={text} isCut={isCut} style={getMessageStyles(theme, 'card', false).messageStyle} />
      ) : null}
      <Touchable onPress={goToReviewCompanyProfile} style={style.all}>
        <FormattedText id="company.rate.show_all" style={style.allText} />
        <AmbrellIcon name="chevron-small-right-regular" size={20} color={theme.colors.textMuted} />
      </Touchable>
    </>
  );

  return (
    <View testID={`bulletin-${post.id}`} style={style.card}>
      <BulletinPostHeader binding={binding} theme={theme} showUserProfile={false} isAnonymous />
      {isBulletinHeader ? (
        <View style={style.body}>{body}</View>
      ) : (
        <Touchable activeOpacity={1} onPress={handlePress} style={style.body}>
          {body}
        </Touchable>
      )}
      <CardActions post={post} commentCount={commentCount} onCommentPress={handlePress} />
      <Divider height={8} />
    </View>
  );
}

/** What the server has put into the post. */
function readReview({ props = {} }: PostRecord) {
  const votes = RATING_CRITERIA.flatMap(({ id }) => {
    const vote: unknown = props[id];
    return typeof vote === 'number' ? [[id, vote] as const] : [];
  });
  return {
    teamId: toText(props.team_id),
    teamName: toText(props.team_name),
    employeeType: props.employee_type,
    votes: Object.fromEntries(votes),
  };
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  card: { backgroundColor: colors.layoutTop, paddingTop: 12 },
  body: { paddingHorizontal: 16, paddingTop: 10, gap: 4 },
  title: { ...Typography.Small, lineHeight: 22, fontWeight: '700', color: colors.textHighlighted },
  rate: { flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap', columnGap: 8 },
  rated: { ...Typography.Mini, color: colors.textMuted },
  company: { flexDirection: 'row', alignItems: 'center', flexShrink: 1 },
  icon: { width: 20, height: 20, borderRadius: 10, marginRight: 6 },
  companyName: { ...Typography.Mini, fontWeight: '700', color: colors.textHighlighted, flexShrink: 1 },
  all: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', minHeight: 44 },
  allText: { ...Typography.Mini, fontWeight: '500', color: colors.textMuted },
}));
