import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { ChannelRecord } from '@/client/records';
import { isArchivedChannel } from '@/entities/channels/helpers';
import { getChannel } from '@/entities/channels/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { ShareRow } from '@/share/ShareRow';
import { ShareTargetButton } from '@/share/ShareTargetButton';
import {
  getExtensionSortedDirectChannels,
  getExtensionSortedPrivateChannels,
  getExtensionSortedPublicChannels,
} from '@/share/selectors';
import { colors } from '@/share/theme';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { SearchBar } from '@/ui/forms/SearchBar';
import { AppIcon } from '@/ui/icons/AppIcon';
import { readingColumn } from '@/ui/layout/columns';
import { SectionedList } from '@/ui/lists/List';
import { Typography } from '@/ui/styles/global-styles';

const ICONS = new Map([
  ['D', 'user'],
  ['G', 'users'],
  ['O', 'globe'],
  ['P', 'lock'],
]);

export type ShareChannelPickerProps = { currentChannelId: string; onSelectChannel: (channelId: string) => void };

/** The channels of the chosen team and the user's conversations, and a field to look for one. */
export function ShareChannelPicker({ currentChannelId, onSelectChannel }: ShareChannelPickerProps) {
  const intl = useIntl();
  const publicChannels = useSelector(getExtensionSortedPublicChannels);
  const privateChannels = useSelector(getExtensionSortedPrivateChannels);
  const directChannels = useSelector(getExtensionSortedDirectChannels);
  const [term, setTerm] = useState('');

  const sections = useMemo(() => {
    const word = term.trim().toLowerCase();
    const matches = (channel: ChannelRecord) =>
      !isArchivedChannel(channel) && channel.display_name.toLowerCase().includes(word);
    return [
      { id: 'sidebar.channels', data: publicChannels.filter(matches) } as const,
      { id: 'sidebar.pg', data: privateChannels.filter(matches) } as const,
      { id: 'sidebar.direct', data: directChannels.filter(matches) } as const,
    ].filter(({ data }) => data.length > 0);
  }, [publicChannels, privateChannels, directChannels, term]);

  return (
    <View style={[readingColumn, styles.page]}>
      <View style={styles.search}>
        <SearchBar
          testID="share-search"
          value={term}
          placeholder={intl.formatMessage({ id: 'search_bar.search' })}
          onChangeText={setTerm}
          onCancelButtonPress={() => setTerm('')}
          inputHeight={43}
          inputStyle={{ backgroundColor: colors.layoutBottom, color: colors.textHighlighted }}
          backgroundColor={colors.absoluteLight}
          placeholderTextColor={colors.textMuted}
          titleCancelColor={colors.textHighlighted}
          autoCapitalize="none"
          keyboardAppearance="light"
        />
      </View>
      <SectionedList
        sections={sections}
        keyExtractor={({ id }) => id}
        stickySectionHeadersEnabled
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        renderSectionHeader={({ section }) => (
          <Text style={styles.header}>{intl.formatMessage({ id: section.id }).toUpperCase()}</Text>
        )}
        renderItem={({ item }) => (
          <ShareRow
            icon={<AppIcon type="fontawesome" name={ICONS.get(item.type) ?? 'globe'} size={16} style={styles.icon} />}
            name={item.display_name}
            isChosen={item.id === currentChannelId}
            onPress={() => onSelectChannel(item.id)}
          />
        )}
        ListEmptyComponent={<FormattedText id="mobile.search.no_results" style={styles.nothing} />}
      />
    </View>
  );
}

export function ShareChannelButton({
  channelId,
  ...press
}: {
  channelId: string;
  disabled: boolean;
  onPress: () => void;
}) {
  const channel = useSelector((state: StoreState) => getChannel(state, channelId));
  return (
    <ShareTargetButton
      testID="share-channel"
      labelId="mobile.share_extension.channel"
      name={channel?.display_name}
      {...press}
    />
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  search: { paddingHorizontal: 16, paddingBottom: 8 },
  header: {
    ...Typography.Micro,
    color: colors.textMuted,
    backgroundColor: colors.layoutBottom,
    paddingHorizontal: 16,
    paddingVertical: 6,
  },
  icon: { color: colors.textMuted },
  nothing: { ...Typography.Mini, color: colors.textMuted, textAlign: 'center', padding: 24 },
});
