import { Fragment, useRef } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { getCurrentUser } from '@/entities/base';
import { addChannelMember } from '@/entities/channels/actions';
import { getAllChannels } from '@/entities/channels/selectors';
import { removePost } from '@/entities/posts/actions';
import { getPost } from '@/entities/posts/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { AtMention } from '@/markdown/view/AtMention';
import { Text } from '@/platform/text';
import type { MessageStyles } from '@/posts/row/message-styles';
import type { AddMemberPrompt } from '@/posts/row/post-props';
import { alertErrorWithFallback } from '@/shell/alerts';
import { sendAddToChannelEphemeralPost } from '@/shell/chat/post';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';

export type PostAddChannelMemberProps = AddMemberPrompt & {
  baseTextStyle: StyleProp<TextStyle>;
  textStyles: MessageStyles['textStyles'];
  onPostPress?: () => void;
};

const TEXT = 'post_body.check_for_out_of_channel_mentions';

/** Tells that people who were named are not in the channel, and offers to add them. */
export function PostAddChannelMember(props: PostAddChannelMemberProps) {
  const { postId, usernames, noGroupsUsernames, baseTextStyle, textStyles } = props;
  const post = useSelector((state: StoreState) => getPost(state, postId));
  const channelType = useSelector((state: StoreState) => getAllChannels(state)[post?.channel_id ?? '']?.type);
  const addToChannel = useAddToChannel(props);
  if (!channelType) return null;

  const number = usernames.length > 1 ? 'multiple' : 'one';
  const kind = channelType === General.PRIVATE_CHANNEL ? 'private' : 'public';
  return (
    <>
      {usernames.length > 0 && (
        <Text>
          <Mentions {...props} usernames={usernames} />{' '}
          <FormattedText id={`${TEXT}.message.${number}` as const} style={baseTextStyle} />
          <FormattedText
            id={`${TEXT}.link.${kind}` as const}
            accessibilityRole="button"
            onPress={addToChannel}
            style={[baseTextStyle, textStyles.link]}
          />
          <FormattedText id={`${TEXT}.message_last`} style={baseTextStyle} />
        </Text>
      )}
      {noGroupsUsernames.length > 0 && (
        <Text>
          <Mentions {...props} usernames={noGroupsUsernames} />{' '}
          <FormattedText id="post_body.check_for_out_of_channel_groups_mentions.message" style={baseTextStyle} />
        </Text>
      )}
    </>
  );
}

function Mentions({ usernames, baseTextStyle, textStyles, onPostPress }: PostAddChannelMemberProps) {
  return usernames.map((username, index) => (
    <Fragment key={username}>
      {index > 0 && index === usernames.length - 1 && <FormattedText id={`${TEXT}.link.and`} style={baseTextStyle} />}
      {index > 0 && index < usernames.length - 1 && <Text style={baseTextStyle}>, </Text>}
      <AtMention
        mentionName={username}
        mentionStyle={textStyles.mention}
        textStyle={baseTextStyle}
        onPostPress={onPostPress}
      />
    </Fragment>
  ));
}

/** Adds the people one by one. The prompt stays until all are in the channel, so that it can be tried again. */
function useAddToChannel({ postId, userIds, usernames }: AddMemberPrompt): () => void {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const post = useSelector((state: StoreState) => getPost(state, postId));
  const currentUser = useSelector(getCurrentUser);
  const added = useRef(new Set<string>());
  const isAdding = useRef(false);

  const addAll = async () => {
    if (!post?.channel_id || !currentUser) return;
    for (const [index, userId] of userIds.entries()) {
      if (added.current.has(userId)) continue;
      const { error } = await dispatch(addChannelMember(post.channel_id, userId));
      if (error) {
        alertErrorWithFallback(intl, error, { id: 'mobile.offlineIndicator.offline' });
        return;
      }
      added.current.add(userId);
      const addedUsername = usernames[index];
      if (!post.root_id || !addedUsername) continue;
      const message = intl.formatMessage(
        { id: 'api.channel.add_member.added' },
        { addedUsername, username: currentUser.username },
      );
      void dispatch(sendAddToChannelEphemeralPost(currentUser, addedUsername, message, post.channel_id, post.root_id));
    }
    dispatch(removePost(post));
  };

  return () => {
    if (isAdding.current) return;
    isAdding.current = true;
    void addAll().finally(() => {
      isAdding.current = false;
    });
  };
}
