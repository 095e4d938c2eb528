export const ATTACHMENT_ICON_HEIGHT = 48;
export const ATTACHMENT_ICON_WIDTH = 36;
export const MAX_ATTACHMENT_FOOTER_LENGTH = 300;
/** The app event that starts the download of the file in the viewer. */
export const ATTACHMENT_DOWNLOAD = 'attachment_download';
