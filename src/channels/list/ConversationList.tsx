import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import {
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type SectionList,
  View,
} from 'react-native';
import { useSelector } from 'react-redux';
import { CHANNEL_ITEM_HEIGHT, ChannelItem } from '@/channels/list/ChannelItem';
import type { ChannelEntry, ChooseChannel } from '@/channels/list/channel-entry';
import { getDirectChannelIds, getGeneralChannelIds } from '@/channels/list/conversation-sections';
import { SECTION_TITLE_HEIGHT, SectionTitle } from '@/channels/list/SectionTitle';
import { UnreadIndicator, type UnreadSide } from '@/channels/list/UnreadIndicator';
import { getUnreadIds } from '@/channels/list/unread-ids';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { t } from '@/i18n/t';
import { isTablet } from '@/platform/device';
import { dismiss } from '@/platform/keyboard';
import { showModal } from '@/shell/navigation/navigation';
import { readingColumn } from '@/ui/layout/columns';
import { SectionedList } from '@/ui/lists/List';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

type Section = { id: MessageId; data: readonly string[] };

/** In heights of the list, half of it on either side: each row asks for its picture. */
const DRAWN_AROUND = 5;

const previewChannel = ({ id, display_name }: ChannelEntry) =>
  void showModal('ChannelPeek', display_name, { channelId: id });

const keyExtractor = (channelId: string): string => channelId;

/** So the list knows how long it is before all rows are drawn. Each section begins with its title and ends with a footer. */
function getItemLayout(sections: readonly Section[] | null, index: number) {
  let offset = 0;
  let position = index;
  for (const { data } of sections ?? []) {
    const end = SECTION_TITLE_HEIGHT + data.length * CHANNEL_ITEM_HEIGHT;
    if (position === 0) return { index, offset, length: SECTION_TITLE_HEIGHT };
    if (position <= data.length) {
      const above = SECTION_TITLE_HEIGHT + (position - 1) * CHANNEL_ITEM_HEIGHT;
      return { index, offset: offset + above, length: CHANNEL_ITEM_HEIGHT };
    }
    offset += end;
    if (position === data.length + 1) break;
    position -= data.length + 2;
  }
  return { index, offset, length: 0 };
}

/** The uppermost row that stands for one of these channels. */
function findFirstRow(sections: readonly Section[], channelIds: readonly string[]) {
  let top = SECTION_TITLE_HEIGHT;
  for (const [sectionIndex, { data }] of sections.entries()) {
    const index = data.findIndex((id) => channelIds.includes(id));
    // The list counts the title too.
    if (index >= 0) return { sectionIndex, itemIndex: index + 1, top: top + index * CHANNEL_ITEM_HEIGHT };
    top += data.length * CHANNEL_ITEM_HEIGHT + SECTION_TITLE_HEIGHT;
  }
  return undefined;
}

/** The user's groups and conversations. */
export function ConversationList({ onSelectChannel }: { onSelectChannel: ChooseChannel }) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const directChannelIds = useSelector(getDirectChannelIds);
  const generalChannelIds = useSelector(getGeneralChannelIds);
  const unreadChannelIds = useSelector(getUnreadIds);
  const list = useRef<SectionList<string, Section>>(null);

  const sections = useMemo((): Section[] => {
    const groups = { id: t('mobile.channel_list.groups'), data: generalChannelIds };
    const direct = { id: t('mobile.channel_list.dms'), data: directChannelIds };
    return generalChannelIds.length ? [groups, direct] : [direct];
  }, [generalChannelIds, directChannelIds]);

  const firstUnread = useMemo(() => findFirstRow(sections, unreadChannelIds), [sections, unreadChannelIds]);
  const { side, onLayout, onScroll } = useHiddenSide(firstUnread?.top);

  const handleSelect = useCallback(
    (entry: ChannelEntry) => {
      if (isTablet) dismiss();
      onSelectChannel(entry);
    },
    [onSelectChannel],
  );

  const showFirstUnread = () => firstUnread && list.current?.scrollToLocation({ animated: true, ...firstUnread });

  return (
    <View onLayout={onLayout} style={style.container}>
      {/* Before the rows also for the keyboard. */}
      <UnreadIndicator side={side} theme={theme} onPress={showFirstUnread} />
      <SectionedList<string, Section>
        ref={list}
        testID="conversations"
        sections={sections}
        keyExtractor={keyExtractor}
        getItemLayout={getItemLayout}
        renderItem={({ item }) => (
          <ChannelItem
            channelId={item}
            isUnread={unreadChannelIds.includes(item)}
            onSelectChannel={handleSelect}
            previewChannel={previewChannel}
          />
        )}
        renderSectionHeader={({ section }) => <SectionTitle id={section.id} />}
        stickySectionHeadersEnabled
        contentContainerStyle={style.content}
        keyboardShouldPersistTaps="always"
        keyboardDismissMode={isTablet ? 'on-drag' : 'none'}
        maxToRenderPerBatch={10}
        windowSize={DRAWN_AROUND}
        onScroll={onScroll}
      />
    </View>
  );
}

/** On which side the row that lies so far down is out of sight, or covered by the title that stays above the rows. */
function useHiddenSide(rowTop: number | undefined) {
  const [side, setSide] = useState<UnreadSide>();
  const shown = useRef({ top: 0, height: 0 });
  const update = () => {
    const { top, height } = shown.current;
    if (rowTop === undefined || height === 0) setSide(undefined);
    else if (rowTop < top + SECTION_TITLE_HEIGHT - 1) setSide('above');
    else setSide(rowTop + CHANNEL_ITEM_HEIGHT > top + height + 1 ? 'below' : undefined);
  };
  useEffect(update, [rowTop]);
  return {
    side,
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => {
      shown.current.height = nativeEvent.layout.height;
      update();
    },
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
      shown.current.top = nativeEvent.contentOffset.y;
      update();
    },
  };
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  container: { flex: 1, backgroundColor: colors.layoutTop },
  content: { ...readingColumn, paddingBottom: 64 },
}));
