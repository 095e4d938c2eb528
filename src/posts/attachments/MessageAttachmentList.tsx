import { View } from 'react-native';
import { MessageAttachmentCard, type MessageAttachmentCardProps } from '@/posts/attachments/MessageAttachmentCard';
import type { MessageAttachmentRecord } from '@/posts/attachments/read';

type MessageAttachmentListProps = Omit<MessageAttachmentCardProps, 'attachment'> & {
  attachments: readonly MessageAttachmentRecord[];
};

/** All that integrations have put below a message. */
export function MessageAttachmentList({ attachments, ...part }: MessageAttachmentListProps) {
  return (
    <View style={{ width: '100%' }}>
      {attachments.map((attachment, index) => (
        <MessageAttachmentCard key={`att_${index}`} {...part} attachment={attachment} />
      ))}
    </View>
  );
}
