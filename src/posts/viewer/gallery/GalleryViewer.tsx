import { isDocument, isPicture, isVideo } from '@/entities/files/kinds';
import type { GalleryFile } from '@/posts/files/gallery-files';
import { getFittingSize } from '@/posts/viewer/fitting-size';
import { GalleryDocumentPage } from '@/posts/viewer/gallery/GalleryDocumentPage';
import { MediaPager } from '@/posts/viewer/pager/MediaPager';
import type { Size } from '@/posts/viewer/pager/movement';
import { ViewerImage } from '@/posts/viewer/ViewerImage';
import { GalleryVideoPage } from '@/posts/viewer/video/GalleryVideoPage';

/** A drag up or down of this length closes the viewer. */
const CLOSE_DISTANCE = 50;

export type GalleryViewerProps = {
  files: readonly GalleryFile[];
  initialIndex: number;
  hasBars: boolean;
  onPageSelected: (index: number) => void;
  onClose: () => void;
  /** Without a value the bars change to what they are not. */
  onTap: (isVisible?: boolean) => void;
};

/** A page for each file: a picture, a video, or a way to open what cannot be shown here. */
export function GalleryViewer(props: GalleryViewerProps) {
  const { files, initialIndex, hasBars, onPageSelected, onClose, onTap } = props;

  function renderPage(index: number, room: Size, isActive: boolean) {
    const file = files[index];
    if (!file) return null;
    if (isPicture(file)) {
      const uri = file.localPath || file.uri || '';
      return <ViewerImage uri={uri} name={file.name} size={getFittingSize(file, room)} isActive={isActive} />;
    }
    if (isVideo(file) && !isDocument(file)) {
      if (!isActive) return null;
      return <GalleryVideoPage file={file} size={room} hasControls={hasBars} showHideHeaderFooter={onTap} />;
    }
    return <GalleryDocumentPage file={file} isActive={isActive} />;
  }

  return (
    <MediaPager
      count={files.length}
      initialPage={initialIndex}
      closeDistance={CLOSE_DISTANCE}
      getPictureSize={(index, room) => {
        const file = files[index];
        return file && isPicture(file) ? getFittingSize(file, room) : null;
      }}
      renderPage={renderPage}
      onPageSelected={onPageSelected}
      onClose={onClose}
      onTap={() => onTap()}
      onKey={() => onTap(true)}
    />
  );
}
