export type UploadingFilesProps = { channelId: string };

/** The files of the channel's draft while they are uploaded, under its newest post. Nothing is drawn yet. */
export function UploadingFiles(_: UploadingFilesProps) {
  return null;
}
