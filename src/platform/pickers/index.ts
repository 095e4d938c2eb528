import * as DocumentPicker from 'expo-document-picker';
import { getInfoAsync } from 'expo-file-system/legacy';
import * as ImagePicker from 'expo-image-picker';
import * as MediaLibrary from 'expo-media-library/legacy';
import { PlatformError } from '../common';
import { fileName, toPath } from '../files/paths';
import { plainStore } from '../storage';
import { refuse } from './denied';
import type { CameraRollPage, Grant, Media, Permission, Picked, PickedFile } from './types';

export type * from './types';

const MEDIA: Record<Media['mediaType'], ImagePicker.MediaType[]> = {
  photo: ['images'],
  video: ['videos'],
  mixed: ['images', 'videos'],
};

function toPicked(asset: ImagePicker.ImagePickerAsset): PickedFile {
  return {
    uri: asset.uri,
    path: toPath(asset.uri),
    fileName: asset.fileName ?? fileName(asset.uri),
    fileSize: asset.fileSize ?? 0,
    type: asset.mimeType ?? (asset.type === 'video' ? 'video/mp4' : 'image/jpeg'),
    width: asset.width,
    height: asset.height,
  };
}

const PURPOSE = 'purpose of the picker';

async function openMedia(
  open: (options: ImagePicker.ImagePickerOptions) => Promise<ImagePicker.ImagePickerResult>,
  { mediaType, quality, purpose = '' }: Media,
): Promise<Picked> {
  await plainStore.setItem(PURPOSE, purpose).catch(() => {});
  try {
    const result = await open({ mediaTypes: MEDIA[mediaType], quality });
    const asset = result.assets?.[0];
    return asset ? toPicked(asset) : { didCancel: true };
  } catch (error) {
    return { error: error instanceof Error ? error.message : 'The picker failed.' };
  }
}

export async function openCamera(options: Media): Promise<Picked> {
  if ((await requestPermission('camera')) !== 'granted') return refuse(options);
  return openMedia(ImagePicker.launchCameraAsync, options);
}

/** The system's own picker needs no permission. At less than full quality a moving picture would come as a still one. */
export async function openLibrary(options: Media): Promise<Picked> {
  return openMedia(ImagePicker.launchImageLibraryAsync, { ...options, quality: 1 });
}

export async function takeLate(): Promise<{ file: PickedFile; purpose: string } | null> {
  const result = await ImagePicker.getPendingResultAsync();
  const asset = result && 'assets' in result ? result.assets?.[0] : null;
  const purpose = asset && (await plainStore.getItem(PURPOSE));
  return purpose ? { file: toPicked(asset), purpose } : null;
}

export async function openDocuments(types: string[]): Promise<PickedFile> {
  const result = await DocumentPicker.getDocumentAsync({ type: types, copyToCacheDirectory: true });
  const asset = result.assets?.[0];
  if (!asset) throw new PlatformError('cancelled');
  return {
    uri: asset.uri,
    path: toPath(asset.uri),
    fileName: asset.name,
    fileSize: asset.size ?? 0,
    type: asset.mimeType ?? 'application/octet-stream',
  };
}

export async function cameraRoll({ first, after }: { first: number; after?: string }): Promise<CameraRollPage> {
  const page = await MediaLibrary.getAssetsAsync({
    first,
    after,
    mediaType: ['photo', 'video'],
    sortBy: ['creationTime'],
  });
  const images = await Promise.all(
    page.assets.map(async (asset): Promise<PickedFile> => {
      const info = await MediaLibrary.getAssetInfoAsync(asset).catch(() => null);
      const uri = info?.localUri ?? asset.uri;
      const { width, height, filename } = asset;
      // The list does not tell it, and a HEIC that goes as a JPEG opens nowhere.
      const picture = /\.heic$/i.test(filename) ? 'image/heic' : 'image/jpeg';
      const type = asset.mediaType === 'video' ? 'video/mp4' : picture;
      const file = await getInfoAsync(uri).catch(() => null);
      const fileSize = file?.exists ? file.size : 0;
      return { uri, path: toPath(uri), fileName: filename, fileSize, type, width, height };
    }),
  );
  return {
    edges: images.map((image) => ({ node: { image } })),
    page_info: { end_cursor: page.endCursor, has_next_page: page.hasNextPage },
  };
}

function toGrant({ granted, canAskAgain, status }: { granted: boolean; canAskAgain: boolean; status: string }): Grant {
  if (granted) return 'granted';
  if (status === 'undetermined') return 'undetermined';
  return canAskAgain ? 'denied' : 'blocked';
}

// Newer systems no longer ask for the storage permissions: files come through the system's pickers.
export async function checkPermission(permission: Permission): Promise<Grant> {
  if (permission === 'camera') return toGrant(await ImagePicker.getCameraPermissionsAsync());
  if (permission === 'photo') return toGrant(await MediaLibrary.getPermissionsAsync());
  return 'granted';
}

export async function requestPermission(permission: Permission, _reason?: string): Promise<Grant> {
  if (permission === 'camera') return toGrant(await ImagePicker.requestCameraPermissionsAsync());
  if (permission === 'photo') return toGrant(await MediaLibrary.requestPermissionsAsync());
  return 'granted';
}
