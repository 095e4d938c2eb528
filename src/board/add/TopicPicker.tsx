import { type Ref, useImperativeHandle } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import type { TopicListProps } from '@/board/add/TopicList';
import { getFollowedTopics } from '@/board/add/topics';
import type { ChannelRecord } from '@/client/records';
import { getTheme } from '@/entities/preferences/selectors';
import { dismiss } from '@/platform/keyboard';
import { Text } from '@/platform/text';
import { showModalOverCurrentContext } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { ChannelIcon } from '@/ui/images/ChannelIcon';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type TopicPickerHandle = {
  handlePress(): void;
};

export type TopicPickerProps = TopicListProps & {
  channel?: ChannelRecord;
  ref?: Ref<TopicPickerHandle>;
};

const SIZE = 40;

/** The topic that a bulletin goes to, once there is one. A press opens the sheet to choose it from. */
export function TopicPicker({ channel, ref, ...choice }: TopicPickerProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const { companyChannel } = useSelector(getFollowedTopics);

  const handlePress = () => {
    dismiss();
    void showModalOverCurrentContext('TopicList', choice);
  };
  useImperativeHandle(ref, () => ({ handlePress }));

  return (
    <Touchable testID="topic-picker" onPress={handlePress} style={style.row}>
      {channel ? (
        <ChannelIcon channelId={channel.id} size={SIZE} containerStyle={style.picture} />
      ) : (
        <View style={style.empty}>
          <AmbrellIcon name="zarn-logo-filled" size={20} color={theme.colors.textDisabled} />
        </View>
      )}
      <View style={style.texts}>
        <View style={style.line}>
          {channel ? (
            <Text numberOfLines={1} style={style.title}>
              {channel.display_name}
            </Text>
          ) : (
            <FormattedText id="mobile.topic.select" numberOfLines={1} style={style.title} />
          )}
          <AmbrellIcon name="chevron-down-filled" size={12} color={theme.colors.textHighlighted} />
        </View>
        {!channel ? (
          <FormattedText id="mobile.topic.choose.relevant_one" numberOfLines={1} style={style.note} />
        ) : channel.id === companyChannel?.id ? (
          <FormattedText
            id="mobile.routes.choose.topic.visible"
            values={{ displayName: channel.display_name }}
            numberOfLines={1}
            style={style.note}
          />
        ) : (
          <FormattedText id="mobile.routes.create_post.picker_public" numberOfLines={1} style={style.note} />
        )}
      </View>
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  picture: { marginRight: 12 },
  empty: {
    alignItems: 'center',
    justifyContent: 'center',
    width: SIZE,
    height: SIZE,
    borderColor: colors.textDisabled,
    borderRadius: SIZE / 2,
    borderStyle: 'dashed',
    borderWidth: 1,
    marginRight: 12,
  },
  texts: { flex: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { ...Typography.Mini, fontWeight: '700', color: colors.textHighlighted, flexShrink: 1 },
  note: { ...Typography.Micro, fontWeight: '400', color: colors.textMuted },
}));
