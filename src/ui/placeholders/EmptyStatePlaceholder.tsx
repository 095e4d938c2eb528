import { Image, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageDescriptor } from '@/i18n/formatter';
import { FormattedText } from '@/ui/FormattedText';
import { GlobalStyles, Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

export const PLACEHOLDER_TYPE = {
  ACTIVITY: 1,
  COMMENT: 2,
  RESULT: 3,
  SEARCH: 4,
  COMPANY: 5,
  TOPIC: 6,
  BULLETIN: 7,
} as const;

const NOTHING_RELATED = {
  id: 'mobile.placeholder.result.description',
  defaultMessage: 'There are nothing related with “{keyword}”',
};

const ACTIVITY = {
  picture: require('../../../assets/images/illustration/no-messages.png'),
  title: { id: 'mobile.placeholder.activity.title', defaultMessage: 'No activities so far...' },
  description: {
    id: 'mobile.placeholder.activity.description',
    defaultMessage: 'But, you will get notified about your activity within the community.',
  },
};

const NEWSPAPER = require('../../../assets/images/illustration/no-topic.png');

type Contents = { picture: number; title: MessageDescriptor; description?: MessageDescriptor };

const CONTENTS = new Map<number, Contents>([
  [PLACEHOLDER_TYPE.BULLETIN, { picture: NEWSPAPER, title: ACTIVITY.title }],
  [
    PLACEHOLDER_TYPE.COMMENT,
    {
      picture: require('../../../assets/images/illustration/no-comments.png'),
      title: { id: 'mobile.placeholder.comment.title', defaultMessage: 'No comment' },
      description: {
        id: 'mobile.placeholder.comment.description',
        defaultMessage: 'Be the first to comment and keep discussion rolling',
      },
    },
  ],
  [
    PLACEHOLDER_TYPE.RESULT,
    {
      picture: require('../../../assets/images/illustration/no-search-result.png'),
      title: { id: 'mobile.placeholder.result.title', defaultMessage: 'No results found' },
      description: NOTHING_RELATED,
    },
  ],
  [
    PLACEHOLDER_TYPE.SEARCH,
    {
      picture: require('../../../assets/images/illustration/search.png'),
      title: { id: 'mobile.placeholder.search.title', defaultMessage: 'What are you looking for?' },
      description: {
        id: 'mobile.placeholder.search.description',
        defaultMessage: 'Try searching for companies',
      },
    },
  ],
  [
    PLACEHOLDER_TYPE.COMPANY,
    {
      picture: require('../../../assets/images/illustration/no-company.png'),
      title: { id: 'mobile.placeholder.company.title', defaultMessage: 'No companies found' },
      description: NOTHING_RELATED,
    },
  ],
  [
    PLACEHOLDER_TYPE.TOPIC,
    {
      picture: NEWSPAPER,
      title: { id: 'mobile.placeholder.topic.title', defaultMessage: 'No results found' },
      description: { ...NOTHING_RELATED, id: 'mobile.placeholder.topic.description' },
    },
  ],
]);

/** Fills an empty list. `keyword` is the text that was searched for. */
export function EmptyStatePlaceholder({
  type = PLACEHOLDER_TYPE.ACTIVITY,
  keyword = '',
}: {
  type?: number;
  keyword?: string;
}) {
  const style = getStyleSheet(useSelector(getTheme));
  const { picture, title, description }: Contents = CONTENTS.get(type) ?? ACTIVITY;
  return (
    <View style={style.container}>
      <Image source={picture} style={GlobalStyles.placeholderImage} />
      <View style={style.texts}>
        <FormattedText {...title} style={style.title} />
        {description && <FormattedText {...description} values={{ keyword }} style={style.description} />}
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  container: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingVertical: 16 },
  texts: { paddingHorizontal: 32 },
  title: { ...Typography.Small, fontWeight: '500', color: colors.textMuted, textAlign: 'center', paddingBottom: 8 },
  description: { ...Typography.Mini, color: colors.textMuted, textAlign: 'center' },
}));
