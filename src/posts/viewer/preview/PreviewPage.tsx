import type { FileInfo } from '@/client/records';
import { isDocument, isVideo } from '@/entities/files/kinds';
import { themes } from '@/entities/preferences/theme';
import { FileAttachmentDocument } from '@/posts/files/FileAttachmentDocument';
import { isFileInfo } from '@/posts/files/gallery-files';
import { useDocumentPreview } from '@/posts/files/useDocumentPreview';
import { getFittingSize } from '@/posts/viewer/fitting-size';
import type { Size } from '@/posts/viewer/pager/movement';
import { VideoPreview } from '@/posts/viewer/preview/VideoPreview';
import { ViewerImage } from '@/posts/viewer/ViewerImage';
import type { CaptionedFile } from '@/ui/images/preview-image';
import { Touchable } from '@/ui/touch/Touchable';

const ICON_SIZE = 200;
/** The bars above and below lie over a page, and a video has its controls at its edges. */
const BARS = 2 * 64;

type PreviewPageProps = { file: CaptionedFile; room: Size; onFullScreen: (hasBars: boolean) => void };

/** What the viewer of single pictures shows: nearly always a picture. */
export function PreviewPage({ file, room, onFullScreen }: PreviewPageProps) {
  const { data, caption, dimensions = {}, source } = file;
  if (isFileInfo(data)) {
    if (isVideo(data)) {
      const size = { width: room.width, height: room.height - BARS };
      return <VideoPreview file={data} size={size} theme={themes.dark} onFullScreen={onFullScreen} />;
    }
    if (isDocument(data)) return <DocumentPage file={data} />;
  }
  return <ViewerImage uri={source.uri} name={caption} size={getFittingSize(dimensions, room)} />;
}

function DocumentPage({ file }: { file: FileInfo }) {
  const { part, handlePreviewPress } = useDocumentPreview(file);
  return (
    <Touchable accessibilityLabel={file.name} onPress={handlePreviewPress}>
      <FileAttachmentDocument
        file={file}
        theme={themes.dark}
        part={part}
        iconHeight={ICON_SIZE}
        iconWidth={ICON_SIZE}
        wrapperHeight={ICON_SIZE}
        wrapperWidth={ICON_SIZE}
      />
    </Touchable>
  );
}
