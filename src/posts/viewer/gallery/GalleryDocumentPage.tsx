import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { EventEmitter } from '@/common/events';
import { usePreventDoubleTap } from '@/common/timing';
import { isDocument } from '@/entities/files/kinds';
import { canDownloadFilesOnMobile } from '@/entities/general/selectors';
import { themes } from '@/entities/preferences/theme';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import type { GalleryFile } from '@/posts/files/gallery-files';
import { openInViewer } from '@/posts/files/open-document';
import { FormattedText } from '@/ui/FormattedText';
import { ATTACHMENT_DOWNLOAD } from '@/ui/images/attachments';
import { FileAttachmentIcon } from '@/ui/images/FileAttachmentIcon';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

const ICON_SIZE = 120;

/** What the viewer cannot show: a document goes to an app that can, anything else to the person's own choice. */
export function GalleryDocumentPage({ file, isActive }: { file: GalleryFile; isActive: boolean }) {
  const intl = useIntl();
  const canDownloadFiles = useSelector(canDownloadFilesOnMobile);
  const opensHere = isDocument(file);
  const { microText, primaryButtonText, signupButton } = globalStylesWithTheme(themes.dark);

  const handlePress = usePreventDoubleTap(() =>
    EventEmitter.emit(ATTACHMENT_DOWNLOAD, !opensHere, (path) => {
      if (path && opensHere) void openInViewer(intl, file, path);
    }),
  );

  return (
    <View style={{ alignItems: 'center', maxWidth: '100%' }}>
      <FileAttachmentIcon
        file={file}
        theme={themes.dark}
        iconHeight={ICON_SIZE}
        iconWidth={ICON_SIZE}
        wrapperHeight={ICON_SIZE}
        wrapperWidth={ICON_SIZE}
      />
      <Text numberOfLines={1} ellipsizeMode="middle" style={[primaryButtonText, { padding: 16 }]}>
        {file.name}
      </Text>
      {!opensHere && <FormattedText id="gallery.unsuppored" style={[microText, { marginVertical: 8 }]} />}
      {canDownloadFiles && (
        <Touchable
          testID="gallery-open"
          focusable={isActive}
          onPress={handlePress}
          style={[signupButton, { paddingHorizontal: 20 }]}
        >
          <FormattedText id={opensHere ? 'gallery.open_file' : 'gallery.download_file'} style={primaryButtonText} />
        </Touchable>
      )}
    </View>
  );
}
