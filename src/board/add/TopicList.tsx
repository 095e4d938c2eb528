import { useRef } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getFollowedTopics } from '@/board/add/topics';
import type { ChannelRecord } from '@/client/records';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { dismissModal } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { ChannelIcon } from '@/ui/images/ChannelIcon';
import { EmptyStatePlaceholder, PLACEHOLDER_TYPE } from '@/ui/placeholders/EmptyStatePlaceholder';
import { SheetHeader } from '@/ui/sheets/SheetHeader';
import { SlideUpPanel, type SlideUpPanelHandle } from '@/ui/sheets/SlideUpPanel';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type TopicListProps = {
  /** Called with the press: whoever posts right after it means this topic. */
  onChoose?: (channel: ChannelRecord) => void;
  /** Called when the sheet has gone, so that the keyboard can come up. */
  onSelectChannel?: (channel: ChannelRecord) => void;
};

const CHOICE_DELAY = 200;

/** A sheet with the boards that a bulletin can go to. */
export function TopicList({ onChoose, onSelectChannel }: TopicListProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const { companyChannel, topics } = useSelector(getFollowedTopics);
  const panel = useRef<SlideUpPanelHandle>(null);
  const chosen = useRef<ChannelRecord>(undefined);

  const close = async () => {
    await dismissModal();
    const { current: channel } = chosen;
    if (channel) setTimeout(() => onSelectChannel?.(channel), CHOICE_DELAY);
  };

  const title = intl.formatMessage({ id: 'mobile.routes.select.topic' });

  const renderTopic = (channel: ChannelRecord) => (
    <Touchable
      key={channel.id}
      testID={`topic-${channel.name}`}
      onPress={() => {
        chosen.current = channel;
        onChoose?.(channel);
        panel.current?.closeWithAnimation();
      }}
      style={style.row}
    >
      <ChannelIcon channelId={channel.id} size={56} containerStyle={style.picture} />
      <View style={style.texts}>
        <Text numberOfLines={1} style={style.name}>
          {channel.display_name}
        </Text>
        {channel === companyChannel && (
          <FormattedText
            id="mobile.routes.choose.topic.visible"
            values={{ displayName: channel.display_name }}
            style={style.note}
          />
        )}
      </View>
    </Touchable>
  );

  return (
    <SlideUpPanel
      ref={panel}
      marginFromTop={48}
      initialPosition={0.9}
      theme={theme}
      onRequestClose={() => void close()}
      header={() => <SheetHeader title={title} />}
    >
      {companyChannel && (
        <>
          <FormattedText id="mobile.routes.choose_topic.private" style={style.section} />
          {renderTopic(companyChannel)}
          {topics.length > 0 && <FormattedText id="mobile.routes.choose.topic.public" style={style.section} />}
        </>
      )}
      {topics.map(renderTopic)}
      {!companyChannel && !topics.length && <EmptyStatePlaceholder type={PLACEHOLDER_TYPE.TOPIC} />}
    </SlideUpPanel>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  section: { ...Typography.Mini, fontWeight: '700', color: colors.textMuted, padding: 16, paddingBottom: 8 },
  row: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 16, minHeight: 72 },
  picture: { marginRight: 16 },
  texts: { flex: 1 },
  name: { ...Typography.Small, fontWeight: '500', color: colors.textHighlighted },
  note: { ...Typography.Micro, fontWeight: '400', color: colors.textMuted },
}));
