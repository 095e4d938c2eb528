import { Image, type StyleProp, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { t } from '@/i18n/t';
import { FormattedText } from '@/ui/FormattedText';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

const PIN = require('../../../assets/images/post_header/pin.png');
const FLAG = require('../../../assets/images/post_header/flag.png');

export type PostPreHeaderProps = {
  isPinned?: boolean;
  isFlagged?: boolean;
  isBlocked?: boolean;
  /** The post goes on with what its author said before. */
  isConsecutive?: boolean;
  /** Set by lists of pinned or of flagged posts only. */
  skipPinnedHeader?: boolean;
  skipFlaggedHeader?: boolean;
  /** Of the column with the post's text, so that this text stands above it. */
  rightColumnStyle?: StyleProp<ViewStyle>;
};

const PINNED = { id: t('mobile.post_pre_header.pinned') };
const FLAGGED = { id: t('mobile.post_pre_header.flagged') };
const BOTH = { id: t('mobile.post_pre_header.pinned_flagged') };

/** Says above a post that it is pinned or flagged. */
export function PostPreHeader(props: PostPreHeaderProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const isPinned = props.isPinned && !props.skipPinnedHeader;
  const isFlagged = props.isFlagged && !props.skipFlaggedHeader;
  if (props.isBlocked || (!isPinned && !isFlagged)) return null;
  return (
    <View style={[style.line, props.isConsecutive && style.consecutive]}>
      <View style={style.icons}>
        {isPinned && <Image source={PIN} style={style.icon} />}
        {isPinned && isFlagged && <View style={style.gap} />}
        {isFlagged && <Image source={FLAG} style={style.icon} />}
      </View>
      <View style={props.rightColumnStyle}>
        <FormattedText {...(isPinned && isFlagged ? BOTH : isPinned ? PINNED : FLAGGED)} style={style.text} />
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  line: { flexDirection: 'row', minHeight: 15, marginLeft: 10, marginRight: 10, marginTop: 10 },
  consecutive: { marginBottom: 3 },
  icons: { alignItems: 'center', flexDirection: 'row', justifyContent: 'flex-end', marginRight: 10, width: 35 },
  icon: { height: 11, tintColor: colors.stateInfo, width: 11 },
  gap: { width: 5 },
  text: { color: colors.stateInfo, fontSize: 13, lineHeight: 15 },
}));
