import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import type { ChannelRecord, CompanyTeam } from '@/client/records';
import { usePreventDoubleTap } from '@/common/timing';
import { getTopic } from '@/entities/channels/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { isLandscape } from '@/shell/device/device';
import type { StoreState } from '@/store/state';
import { AppIcon } from '@/ui/icons/AppIcon';
import { ChannelIcon } from '@/ui/images/ChannelIcon';
import { TeamIcon } from '@/ui/images/TeamIcon';
import { paddingLeft } from '@/ui/layout/insets';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const PICTURE_SIZE = 48;

type CompanyRowProps = { company: CompanyTeam; onSelectTeam: (company: CompanyTeam) => void };

export function CompanyRow({ company, onSelectTeam }: CompanyRowProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const { id, display_name, description, last_team_icon_update } = company;
  const picture = (
    <TeamIcon
      teamId={id}
      lastIconUpdate={last_team_icon_update}
      styleContainer={style.team}
      styleImage={style.teamPicture}
    />
  );
  return (
    <Row
      testID={`company-${id}`}
      picture={picture}
      name={display_name}
      description={description}
      onPress={() => onSelectTeam(company)}
    />
  );
}

type TopicRowProps = { id: string; onSelectTeam: (topic: ChannelRecord) => void };

/** A topic that the user follows. */
export function TopicRow({ id, onSelectTeam }: TopicRowProps) {
  const topic = useSelector((state: StoreState) => getTopic(state, id));
  const style = getStyleSheet(useSelector(getTheme));
  if (!topic) return null;
  return (
    <Row
      testID={`topic-${id}`}
      picture={<ChannelIcon channelId={id} size={PICTURE_SIZE} containerStyle={style.topic} />}
      name={topic.display_name}
      description={topic.description}
      onPress={() => onSelectTeam(topic)}
    />
  );
}

type RowProps = { picture: ReactNode; name: string; description?: string; onPress: () => void; testID: string };

function Row({ picture, name, description, onPress, testID }: RowProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const inset = paddingLeft(useSelector(isLandscape));
  const handlePress = usePreventDoubleTap(onPress);
  if (!name) return null;
  return (
    <Touchable testID={testID} onPress={handlePress} style={[style.row, inset]}>
      {picture}
      <View style={style.texts}>
        <Text numberOfLines={1} style={style.name}>
          {name}
        </Text>
        {description ? (
          <Text numberOfLines={1} style={style.description}>
            {description}
          </Text>
        ) : null}
      </View>
      <AppIcon name="chevron-small-right-regular" size={20} style={style.chevron} />
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 72, paddingHorizontal: 16 },
  team: { width: PICTURE_SIZE, height: PICTURE_SIZE, borderRadius: PICTURE_SIZE / 2, marginRight: 12 },
  teamPicture: { borderRadius: PICTURE_SIZE / 2 },
  topic: { marginRight: 12 },
  texts: { flex: 1 },
  name: { ...Typography.Small, fontWeight: '500', color: colors.textHighlighted },
  description: { ...Typography.Mini, color: colors.textMuted },
  chevron: { color: colors.textDisabled, marginLeft: 8 },
}));
