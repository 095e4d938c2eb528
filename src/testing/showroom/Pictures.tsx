import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTeams, getUsers } from '@/entities/base';
import { getAllChannels } from '@/entities/channels/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { Sample, Section } from '@/testing/showroom/Section';
import { EmojiRow } from '@/ui/emoji/EmojiRow';
import { EmojiView } from '@/ui/emoji/EmojiView';
import { ChannelIcon } from '@/ui/images/ChannelIcon';
import { FileAttachmentIcon } from '@/ui/images/FileAttachmentIcon';
import { FileAttachmentImage } from '@/ui/images/FileAttachmentImage';
import { TeamIcon } from '@/ui/images/TeamIcon';
import { ProfilePicture } from '@/ui/people/ProfilePicture';
import { BotTag, GuestTag } from '@/ui/people/Tag';
import { UserStatus } from '@/ui/people/UserStatus';

const STATUSES = ['online', 'away', 'dnd', 'offline', 'ooo'];
const EXTENSIONS = ['mp3', 'js', 'png', 'zip', 'patch', 'pdf', 'pptx', 'xlsx', 'txt', 'mp4', 'docx'];
const EMOJIS = ['smile', 'heart', 'flag-jp', 'brevlo', null, '+1', null].map((name) => name && { name });
const PICTURE = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" width="160" height="90"><rect width="160" height="90" fill="#00AAB4"/><circle cx="80" cy="45" r="30" fill="#FFC800"/></svg>',
)}`;

/** People, channels and teams are those that the device knows; before a sign-in there are none. */
export function Pictures() {
  return (
    <>
      <People />
      <Places />
      <Emojis />
      <Files />
    </>
  );
}

function People() {
  const theme = useSelector(getTheme);
  const userId = Object.values(useSelector(getUsers)).find(({ is_bot }) => !is_bot)?.id;
  return (
    <Section title="People">
      <Sample name="profile picture">
        <View style={styles.row}>
          {STATUSES.map((status) => (
            <ProfilePicture key={status} userId={userId} size={48} status={status} />
          ))}
          <ProfilePicture size={48} />
        </View>
      </Sample>
      <Sample name="edit, picked, blocked">
        <View style={styles.row}>
          <ProfilePicture userId={userId} size={96} statusSize={32} edit />
          <ProfilePicture userId={userId} size={96} statusSize={32} edit imageUri={PICTURE} />
          <ProfilePicture userId={userId} size={96} isUserBlocked />
        </View>
      </Sample>
      <Sample name="status">
        <View style={styles.row}>
          {STATUSES.map((status) => (
            <UserStatus key={status} status={status} size={24} />
          ))}
          {STATUSES.map((status) => (
            <UserStatus key={status} status={status} size={24} isAvatar />
          ))}
        </View>
      </Sample>
      <Sample name="tags">
        <View style={styles.row}>
          <BotTag theme={theme} />
          <GuestTag theme={theme} />
          <GuestTag theme={theme} inTitle />
        </View>
      </Sample>
    </Section>
  );
}

function Places() {
  const users = Object.values(useSelector(getUsers)).slice(0, 5);
  const channels = Object.values(useSelector(getAllChannels)).filter(({ type }) => type === 'O' || type === 'B');
  const teams = Object.values(useSelector(getTeams));
  return (
    <Section title="Places">
      <Sample name="channel">
        <View style={styles.row}>
          {channels.slice(0, 3).map(({ id, type }, index) => (
            <ChannelIcon key={id} channelId={id} channelType={type} isUnread={index === 0} useCache={index === 1} />
          ))}
        </View>
      </Sample>
      <Sample name="direct, group, group of unknown people">
        <View style={styles.row}>
          <ChannelIcon channelType="D" channelMembers={users} isUnread />
          <ChannelIcon channelType="G" channelMembers={users} />
          <ChannelIcon channelType="G" />
        </View>
      </Sample>
      <Sample name="team">
        <View style={styles.row}>
          {teams.slice(0, 4).map(({ id, last_team_icon_update }) => (
            <TeamIcon key={id} teamId={id} lastIconUpdate={last_team_icon_update} styleContainer={styles.team} />
          ))}
          <TeamIcon teamId="" styleContainer={styles.team} />
        </View>
      </Sample>
    </Section>
  );
}

function Emojis() {
  const { textHighlighted: color } = useSelector(getTheme).colors;
  return (
    <Section title="Emoji">
      <Text style={{ color, fontSize: 16 }}>
        In a text <EmojiView emojiName="tada" literal=":tada:" textStyle={{ color, fontSize: 16 }} /> and{' '}
        <EmojiView emojiName="brevlo" literal=":brevlo:" textStyle={{ color, fontSize: 16 }} /> and{' '}
        <EmojiView emojiName="constructor" literal=":constructor:" textStyle={{ color, fontSize: 16 }} />
      </Text>
      <EmojiRow emojiGutter={7} emojiSize={30} items={EMOJIS.map((item) => item || null)} onEmojiPress={() => {}} />
    </Section>
  );
}

function Files() {
  const theme = useSelector(getTheme);
  return (
    <Section title="Files">
      <View style={styles.row}>
        {EXTENSIONS.map((extension) => (
          <FileAttachmentIcon key={extension} file={{ extension }} theme={theme} />
        ))}
      </View>
      <View style={styles.row}>
        <View style={styles.tile}>
          <FileAttachmentImage file={{ localPath: PICTURE, width: 160, height: 90 }} />
        </View>
        <View style={styles.tile}>
          <FileAttachmentImage file={{ localPath: PICTURE, width: 32, height: 18 }} />
        </View>
        <View style={styles.tile}>
          <FileAttachmentImage file={{}} />
        </View>
      </View>
      <FileAttachmentImage
        file={{ localPath: PICTURE, width: 160, height: 90 }}
        isSingleImage
        imageDimensions={{ width: 320, height: 180 }}
      />
    </Section>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  team: { width: 48, height: 48 },
  tile: { width: 104 },
});
