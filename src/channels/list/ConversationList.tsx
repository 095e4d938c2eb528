import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { type SectionList, View } from 'react-native';
import { useSelector } from 'react-redux';
import { CHANNEL_ITEM_HEIGHT, ChannelItem } from '@/channels/list/ChannelItem';
import type { ChannelEntry, ChooseChannel } from '@/channels/list/channel-entry';
import { getDirectChannelIds, getGeneralChannelIds } from '@/channels/list/conversation-sections';
import { SECTION_TITLE_HEIGHT, SectionTitle } from '@/channels/list/SectionTitle';
import { UnreadIndicator } from '@/channels/list/UnreadIndicator';
import { getUnreadIds } from '@/channels/list/unread-ids';
import { debounce } from '@/common/timing';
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
const INDICATOR_DELAY = 10;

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

  const firstUnreadId = unreadChannelIds.find((id) => sections.some(({ data }) => data.includes(id)));
  const { isIndicatorShown, frame, holdFirstUnread, updateUnreadIndicators } = useUnreadIndicator(firstUnreadId);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another row may be the first unread one, or have its place
  useEffect(updateUnreadIndicators, [sections, firstUnreadId]);

  const handleSelect = useCallback(
    (entry: ChannelEntry) => {
      if (isTablet) dismiss();
      onSelectChannel(entry);
    },
    [onSelectChannel],
  );

  const scrollToTop = () =>
    list.current?.scrollToLocation({ animated: true, sectionIndex: 0, itemIndex: 0, viewOffset: SECTION_TITLE_HEIGHT });

  return (
    <View ref={frame} style={style.container}>
      {/* Before the rows also for the keyboard. */}
      <UnreadIndicator visible={isIndicatorShown} theme={theme} style={style.indicator} onPress={scrollToTop} />
      <SectionedList<string, Section>
        ref={list}
        testID="conversations"
        sections={sections}
        keyExtractor={keyExtractor}
        getItemLayout={getItemLayout}
        renderItem={({ item }) => (
          <View ref={item === firstUnreadId ? holdFirstUnread : undefined} collapsable={false}>
            <ChannelItem
              channelId={item}
              isUnread={unreadChannelIds.includes(item)}
              onSelectChannel={handleSelect}
              previewChannel={previewChannel}
            />
          </View>
        )}
        renderSectionHeader={({ section }) => <SectionTitle id={section.id} />}
        stickySectionHeadersEnabled
        contentContainerStyle={style.content}
        keyboardShouldPersistTaps="always"
        keyboardDismissMode={isTablet ? 'on-drag' : 'none'}
        maxToRenderPerBatch={10}
        windowSize={DRAWN_AROUND}
        onScroll={updateUnreadIndicators}
        onContentSizeChange={updateUnreadIndicators}
      />
    </View>
  );
}

const measure = (view: View) =>
  new Promise<{ top: number; bottom: number }>((resolve) =>
    view.measureInWindow((_x, y, _width, height) => resolve({ top: y, bottom: y + height })),
  );

/** Whether the first unread channel is out of sight, or covered by the title that stays above the rows. */
function useUnreadIndicator(firstUnreadId: string | undefined) {
  const [isIndicatorShown, setShown] = useState(false);
  const frame = useRef<View>(null);
  const firstUnread = useRef<View>(null);

  const [updateUnreadIndicators] = useState(() =>
    debounce(async () => {
      if (!frame.current) return;
      // Rows far away are not drawn.
      if (!firstUnread.current) return setShown(true);
      // Both at once, since the whole screen moves while it comes in.
      const [list, row] = await Promise.all([measure(frame.current), measure(firstUnread.current)]);
      setShown(row.top < list.top + SECTION_TITLE_HEIGHT - 1 || row.bottom > list.bottom + 1);
    }, INDICATOR_DELAY),
  );
  /** A row that has been far away is drawn again after the list has come to rest. */
  const [holdFirstUnread] = useState(() => (row: View | null) => {
    firstUnread.current = row;
    if (row) updateUnreadIndicators();
  });
  return {
    isIndicatorShown: isIndicatorShown && firstUnreadId !== undefined,
    frame,
    holdFirstUnread,
    updateUnreadIndicators,
  };
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  container: { flex: 1, backgroundColor: colors.layoutTop },
  content: { ...readingColumn, paddingBottom: 64 },
  indicator: { top: 40, zIndex: 1 },
}));
