import { useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import { useSelector } from 'react-redux';
import { EventEmitter } from '@/common/events';
import { useSteady } from '@/common/useSteady';
import { getTheme } from '@/entities/preferences/selectors';
import { Gradient } from '@/platform/widgets/Gradient';
import type { GalleryFile } from '@/posts/files/gallery-files';
import { FadingBar } from '@/posts/viewer/FadingBar';
import { barHeights } from '@/posts/viewer/gallery/bars';
import { GalleryFooterContent } from '@/posts/viewer/gallery/GalleryFooterContent';
import { PrepareFile } from '@/posts/viewer/gallery/PrepareFile';
import { Toast } from '@/posts/viewer/gallery/Toast';
import { usePreparation } from '@/posts/viewer/gallery/usePreparation';
import { ATTACHMENT_DOWNLOAD } from '@/ui/images/attachments';

const TOAST_TIME = 100;

type FooterProps = { file: GalleryFile; isShown: boolean; onPrepared: () => void };

/** Who has shared a file, what can be done with it, and in their place how far its download is. */
export function Footer({ file, isShown, onPrepared }: FooterProps) {
  const theme = useSelector(getTheme);
  const { footer: height } = barHeights(useWindowDimensions());
  const { part, start } = usePreparation();
  const [toast, setToast] = useState<{ text: string; onGone: () => void } | null>(null);

  const prepare = useSteady(async (share: boolean) => {
    const path = await start(file, share);
    onPrepared();
    return path;
  });
  useEffect(() => EventEmitter.on(ATTACHMENT_DOWNLOAD, (share, done) => void prepare(share).then(done)), [prepare]);

  /** Resolves when the toast has gone, so that the button rests meanwhile. */
  const confirm = (text: string) => new Promise<void>((onGone) => setToast({ text, onGone }));

  return (
    <>
      <FadingBar isShown={isShown && part === null} edge="bottom">
        <Gradient colors={['transparent', 'rgba(0, 0, 0, 0.8)']} style={StyleSheet.absoluteFill} />
        <GalleryFooterContent file={file} height={height} onDownload={() => prepare(true)} onCopied={confirm} />
      </FadingBar>
      <FadingBar isShown={part !== null} edge="bottom">
        <PrepareFile part={part ?? 1} height={height} />
      </FadingBar>
      {toast && (
        <Toast
          text={toast.text}
          theme={theme}
          duration={TOAST_TIME}
          bottom={height}
          onGone={() => {
            setToast(null);
            toast.onGone();
          }}
        />
      )}
    </>
  );
}
