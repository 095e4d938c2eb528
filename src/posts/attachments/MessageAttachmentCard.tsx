import { View } from 'react-native';
import { cutText } from '@/common/cut-text';
import type { Theme } from '@/entities/preferences/theme';
import { useLinkPress } from '@/markdown/view/links/useLinkPress';
import { MarkdownView } from '@/markdown/view/MarkdownView';
import { CachedImage } from '@/platform/image';
import { Text } from '@/platform/text';
import { AttachmentActionList } from '@/posts/attachments/AttachmentActions';
import { AttachmentBodyText } from '@/posts/attachments/AttachmentBodyText';
import { AttachmentPicture } from '@/posts/attachments/AttachmentPicture';
import { AttachmentText, type AttachmentTextProps } from '@/posts/attachments/AttachmentText';
import { getFieldRows } from '@/posts/attachments/fields';
import type { AttachmentField, MessageAttachmentRecord } from '@/posts/attachments/read';
import type { PostPartProps } from '@/posts/parts/PostParts';
import { MAX_ATTACHMENT_FOOTER_LENGTH } from '@/ui/images/attachments';
import { restOfRow } from '@/ui/layout/columns';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { inBrowser } from '@/ui/touch/environment';

const NAMED_COLORS = new Map([
  ['good', '#00c100'],
  ['warning', '#dede01'],
  ['danger', '#e40303'],
]);

type PartProps = Omit<AttachmentTextProps, 'value'> & Pick<PostPartProps, 'onHold'>;
export type MessageAttachmentCardProps = PartProps & { attachment: MessageAttachmentRecord };

/** What an integration has put below a message: a box with all that belongs to one matter. */
export function MessageAttachmentCard({ attachment, ...part }: MessageAttachmentCardProps) {
  const { post, theme } = part;
  const { color, pretext, image_url, thumb_url } = attachment;
  const style = getStyleSheet(theme);
  const barColor = color.startsWith('#') ? color : NAMED_COLORS.get(color);
  return (
    <>
      {pretext ? (
        <View style={style.pretext}>
          <AttachmentText {...part} value={pretext} />
        </View>
      ) : null}
      <View testID="attachment" style={[style.box, barColor ? { borderLeftColor: barColor } : null]}>
        <AttachmentAuthorLine attachment={attachment} part={part} />
        <AttachmentTitleLine attachment={attachment} part={part} />
        {thumb_url ? <CachedImage source={{ uri: thumb_url }} resizeMode="contain" style={style.thumbnail} /> : null}
        <AttachmentBodyText {...part} value={attachment.text} hasThumbnail={thumb_url !== ''} />
        <AttachmentFieldTable fields={attachment.fields} part={part} />
        <AttachmentFooterLine text={attachment.footer} icon={attachment.footer_icon} theme={theme} />
        <AttachmentActionList actions={attachment.actions} postId={post.id} theme={theme} />
        <AttachmentPicture
          key={image_url}
          imageUrl={image_url}
          imageMetadata={post.metadata?.images?.[image_url]}
          theme={theme}
          onHold={part.onHold}
        />
      </View>
    </>
  );
}

type LineProps = { attachment: MessageAttachmentRecord; part: PartProps };

function AttachmentAuthorLine({ attachment: { author_icon, author_name, author_link, thumb_url }, part }: LineProps) {
  const style = getStyleSheet(part.theme);
  const openLink = useLinkPress(part.onPermalinkPress);
  if (!author_icon && !author_name) return null;
  return (
    <View style={[style.line, thumb_url !== '' && style.besideThumbnail]}>
      {author_icon ? <CachedImage source={{ uri: author_icon }} style={style.icon} /> : null}
      {author_name ? (
        <Text
          accessibilityRole={author_link ? 'link' : undefined}
          onPress={author_link ? () => openLink(author_link) : undefined}
          onLongPress={author_link ? part.onHold : undefined}
          style={[style.small, author_link ? style.authorLink : null]}
        >
          {author_name}
        </Text>
      ) : null}
    </View>
  );
}

function AttachmentTitleLine({ attachment: { title, title_link }, part }: LineProps) {
  const style = getStyleSheet(part.theme);
  const openLink = useLinkPress(part.onPermalinkPress);
  if (!title) return null;
  return (
    <View style={style.titleLine}>
      {title_link ? (
        <Text
          accessibilityRole="link"
          onPress={() => openLink(title_link)}
          onLongPress={part.onHold}
          style={[style.title, style.link]}
        >
          {title}
        </Text>
      ) : (
        <MarkdownView
          baseTextStyle={style.title}
          textStyles={{ link: style.link }}
          disableHashtags
          disableAtMentions
          disableChannelLink
          value={title}
        />
      )}
    </View>
  );
}

type FieldTableProps = { fields: readonly AttachmentField[]; part: PartProps };

function AttachmentFieldTable({ fields, part }: FieldTableProps) {
  const style = getStyleSheet(part.theme);
  return getFieldRows(fields).map((row, index) => (
    <View key={`attachment__table__${index}`} style={style.fieldRow}>
      {row.map((field, place) => (
        <View key={`attachment__field-${place}__${index}`} style={style.field}>
          {field.title ? <Text style={style.fieldTitle}>{field.title}</Text> : null}
          <AttachmentText {...part} value={field.value} />
        </View>
      ))}
    </View>
  ));
}

function AttachmentFooterLine({ text, icon, theme }: { text: string; icon: string; theme: Theme }) {
  const style = getStyleSheet(theme);
  if (!text) return null;
  return (
    <View style={style.line}>
      {icon ? <CachedImage source={{ uri: icon }} style={style.icon} /> : null}
      <Text style={style.small}>
        {text.length > MAX_ATTACHMENT_FOOTER_LENGTH ? `${cutText(text, MAX_ATTACHMENT_FOOTER_LENGTH - 1)}…` : text}
      </Text>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => {
  const title = { color: colors.textHighlighted, fontSize: 14, fontWeight: '500', lineHeight: 20 } as const;
  return {
    pretext: { marginTop: 5 },
    box: {
      borderColor: changeOpacity(colors.textHighlighted, 0.15),
      borderLeftColor: changeOpacity(colors.stateInfo, 0.6),
      borderLeftWidth: 3,
      borderWidth: 1,
      marginTop: 5,
      padding: 12,
    },
    line: { alignItems: 'center', flexDirection: 'row', marginVertical: 5 },
    icon: { height: 12, marginRight: 5, width: 12 },
    small: { color: changeOpacity(colors.textHighlighted, 0.5), flexShrink: 1, fontSize: 11, minWidth: 0 },
    authorLink: { color: changeOpacity(colors.stateInfo, 0.5) },
    titleLine: { marginBottom: 5, marginRight: 45 },
    besideThumbnail: { marginRight: 45 },
    title,
    link: { color: colors.stateInfo },
    thumbnail: { height: 45, position: 'absolute', right: 10, top: 10, width: 45 },
    fieldRow: { flexDirection: 'row', gap: 10 },
    // On a phone a long text would break the short one beside it.
    field: inBrowser ? { flex: 1 } : { ...restOfRow, minWidth: '40%' },
    fieldTitle: { ...title, marginBottom: 5, marginTop: 10 },
  };
});
