import { type ReactElement, useEffect, useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { usePreventDoubleTap } from '@/common/timing';
import { isDocument } from '@/entities/files/kinds';
import { DocumentAttachment, FileAttachment } from '@/posts/files/FileAttachment';
import { attachmentManifest, buildGalleryFiles } from '@/posts/files/gallery-files';
import { openGalleryAtIndex } from '@/posts/files/open-gallery';
import { PictureRow } from '@/posts/files/PictureRow';
import { hasRoomForTime, OnPicture } from '@/posts/parts/OnPicture';
import type { PostPartProps } from '@/posts/parts/PostParts';
import { loadFilesForPostIfNecessary } from '@/shell/chat/channel-posts';
import { makeGetFilesForPost } from '@/shell/files/post-files';
import type { StoreState } from '@/store/state';
import { FileAttachmentImage } from '@/ui/images/FileAttachmentImage';
import { calculateDimensions, getViewPortWidth } from '@/ui/images/image-sizing';

export type FileAttachmentListProps = PostPartProps & {
  /** Stands on the pictures, or else under the files. */
  time?: ReactElement | null;
};

/** The files of a post: its pictures in a row, the others one under another. */
export function FileAttachmentList(props: FileAttachmentListProps) {
  const { post, place, theme, styles, inset, isReplyPost = false, isFailed, onHold, time } = props;
  const dispatch = useDispatch<Dispatch>();
  const [getFilesForPost] = useState(makeGetFilesForPost);
  const files = useSelector((state: StoreState) => getFilesForPost(state, post.id));
  const isMissing = files.length === 0;
  const window = useWindowDimensions();

  useEffect(() => {
    if (isMissing) void dispatch(loadFilesForPostIfNecessary(post.id));
  }, [isMissing, post.id, dispatch]);

  const open = usePreventDoubleTap((index: number) => openGalleryAtIndex(index, buildGalleryFiles(files)));

  if (isMissing) return post.file_ids?.map((id) => <FileAttachmentImage key={id} file={{}} />);

  const { imageAttachments, nonImageAttachments } = attachmentManifest(files);
  const [picture, ...otherPictures] = imageAttachments;
  const isBulletin = place === 'card';
  const width = getViewPortWidth(isReplyPost, isBulletin);
  const isTimeOnPicture =
    picture &&
    (otherPictures.length > 0 ||
      hasRoomForTime(calculateDimensions(picture.height, picture.width, width, window.height)));
  const tile = { theme, color: styles.messageStyle.color, onLongPress: onHold };
  return (
    <View style={[nonImageAttachments.length > 0 && inset, isFailed && { opacity: 0.5 }]}>
      {picture && (
        // As wide as the pictures: the time stands in their corner, and not in that of a wider place.
        <View style={{ alignSelf: 'flex-start', maxWidth: '100%' }}>
          <PictureRow
            pictures={imageAttachments}
            width={width}
            isBulletin={isBulletin}
            onPress={open}
            onLongPress={onHold}
          />
          {time && isTimeOnPicture && (
            <OnPicture theme={theme} isSmall={otherPictures.length > 0}>
              {time}
            </OnPicture>
          )}
        </View>
      )}
      {nonImageAttachments.map((file, index) =>
        isDocument(file) ? (
          <DocumentAttachment key={file.id} {...tile} file={file} />
        ) : (
          <FileAttachment
            key={file.id}
            {...tile}
            file={file}
            onPreviewPress={() => open(imageAttachments.length + index)}
          />
        ),
      )}
      {!isTimeOnPicture && (nonImageAttachments.length > 0 ? time : <View style={inset}>{time}</View>)}
    </View>
  );
}
