import { Image, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageDescriptor } from '@/i18n/formatter';
import { t } from '@/i18n/t';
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

type Contents = {
  picture: number;
  title: MessageDescriptor;
  description?: MessageDescriptor;
  /** In place of a description, when something was searched for. */
  nothingFor?: MessageDescriptor;
};

const NOTHING_RELATED = { id: t('mobile.placeholder.result.description') };

const ACTIVITY: Contents = {
  picture: require('../../../assets/images/illustration/no-messages.png'),
  title: { id: 'mobile.placeholder.activity.title' },
  description: { id: 'mobile.placeholder.activity.description' },
};

const NEWSPAPER = require('../../../assets/images/illustration/no-topic.png');

const CONTENTS = new Map<number, Contents>([
  [PLACEHOLDER_TYPE.BULLETIN, { picture: NEWSPAPER, title: ACTIVITY.title }],
  [
    PLACEHOLDER_TYPE.COMMENT,
    {
      picture: require('../../../assets/images/illustration/no-comments.png'),
      title: { id: 'mobile.placeholder.comment.title' },
      description: { id: 'mobile.placeholder.comment.description' },
    },
  ],
  [
    PLACEHOLDER_TYPE.RESULT,
    {
      picture: require('../../../assets/images/illustration/no-search-result.png'),
      title: { id: 'mobile.placeholder.result.title' },
      nothingFor: NOTHING_RELATED,
    },
  ],
  [
    PLACEHOLDER_TYPE.SEARCH,
    {
      picture: require('../../../assets/images/illustration/search.png'),
      title: { id: 'mobile.placeholder.search.title' },
      description: { id: 'mobile.placeholder.search.description' },
    },
  ],
  [
    PLACEHOLDER_TYPE.COMPANY,
    {
      picture: require('../../../assets/images/illustration/no-company.png'),
      title: { id: 'mobile.placeholder.company.title' },
      nothingFor: NOTHING_RELATED,
    },
  ],
  [
    PLACEHOLDER_TYPE.TOPIC,
    {
      picture: NEWSPAPER,
      title: { id: 'mobile.placeholder.topic.title' },
      nothingFor: { id: 'mobile.placeholder.topic.description' },
    },
  ],
]);

/** Fills an empty list. `keyword` is the text that was searched for. */
export function EmptyStatePlaceholder({
  type = PLACEHOLDER_TYPE.ACTIVITY,
  keyword = '',
  withPicture = true,
}: {
  type?: number;
  keyword?: string;
  withPicture?: boolean;
}) {
  const style = getStyleSheet(useSelector(getTheme));
  const { picture, title, description, nothingFor }: Contents = CONTENTS.get(type) ?? ACTIVITY;
  return (
    <View style={style.container}>
      {withPicture && <Image source={picture} style={GlobalStyles.placeholderImage} />}
      <View style={style.texts}>
        <FormattedText {...title} style={style.title} />
        {description && <FormattedText {...description} style={style.description} />}
        {nothingFor && keyword !== '' && (
          <FormattedText {...nothingFor} values={{ keyword }} style={style.description} />
        )}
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
