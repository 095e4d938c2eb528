import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getCurrentUser } from '@/entities/base';
import { getShowJoinLeave, getTheme } from '@/entities/preferences/selectors';
import { getMissingProfilesByIds, getMissingProfilesByUsernames } from '@/entities/users/actions';
import { makeGetProfilesByIdsAndUsernames } from '@/entities/users/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { getByYou } from '@/i18n/languages';
import { MarkdownView } from '@/markdown/view/MarkdownView';
import { LastUsers } from '@/posts/notices/LastUsers';
import type { UserActivity } from '@/posts/notices/user-activity';
import { chooseSentences, makeGetLabels, makeSentence } from '@/posts/notices/user-activity-text';
import type { MessageStyles } from '@/posts/row/message-styles';
import type { StoreState } from '@/store/state';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type CombinedSystemMessageProps = UserActivity & { textStyles: MessageStyles['textStyles'] };

/** Tells who came and went, a sentence for each kind of event. */
export function CombinedSystemMessage({
  allUserIds,
  allUsernames,
  messageData,
  textStyles,
}: CombinedSystemMessageProps) {
  const intl = useIntl();
  const style = getStyleSheet(useSelector(getTheme));
  const currentUser = useSelector(getCurrentUser);
  const showJoinLeave = useSelector(getShowJoinLeave);
  const [getProfiles] = useState(makeGetProfilesByIdsAndUsernames);
  const profiles = useSelector((state: StoreState) => getProfiles(state, { allUserIds, allUsernames }));
  useMissingProfiles(allUserIds, allUsernames);

  const reader = { id: currentUser?.id ?? '', username: currentUser?.username ?? '', showJoinLeave };
  const you = intl.formatMessage({ id: 'combined_system_message.you' });
  const getLabels = makeGetLabels({ allUserIds, allUsernames }, profiles, reader, {
    you,
    someone: intl.formatMessage({ id: 'channel_loader.someone' }),
  });
  const sentences = chooseSentences(messageData, reader).flatMap(
    (entry) => makeSentence(entry, getLabels, reader, getByYou(intl.locale, you)) ?? [],
  );
  return (
    <View>
      {sentences.map(({ key, form, labels, actor }, index) => {
        const id = `${key} ${index}`;
        if (form === 'many') {
          return <LastUsers key={id} activity={key} usernames={labels} actor={actor} textStyles={textStyles} />;
        }
        const [firstUser, secondUser] = labels;
        const text = intl.formatMessage(
          { id: `combined_system_message.${key}.${form}` as const },
          { firstUser, secondUser, actor },
        );
        return <MarkdownView key={id} baseTextStyle={style.text} textStyles={textStyles} value={text} />;
      })}
    </View>
  );
}

function useMissingProfiles(userIds: string[], usernames: string[]): void {
  const dispatch = useDispatch<Dispatch>();
  useEffect(() => {
    if (userIds.length) void dispatch(getMissingProfilesByIds(userIds));
  }, [dispatch, userIds]);
  useEffect(() => {
    if (usernames.length) void dispatch(getMissingProfilesByUsernames(usernames));
  }, [dispatch, usernames]);
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  text: { color: changeOpacity(colors.textHighlighted, 0.6), fontSize: 14, lineHeight: 20 },
}));
