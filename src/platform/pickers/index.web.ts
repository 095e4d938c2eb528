import { exposeTesting, PlatformError } from '../common';
import { refuse } from './denied';
import { toPickedFile } from './picked.web';
import type { CameraRollPage, Grant, Media, Permission, Picked, PickedFile, PickersTesting, TestFile } from './types';

export type * from './types';

const grants: Record<Permission, Grant> = {
  camera: 'granted',
  photo: 'granted',
  readStorage: 'granted',
  writeStorage: 'granted',
};
let next: TestFile[] = [];
let roll: PickedFile[] = [];

/** The browser's own file dialog; null when it was closed without a choice. */
function ask(accept: string, camera: boolean): Promise<File | null> {
  const prepared = next.shift();
  if (prepared) return Promise.resolve(toFile(prepared));
  return new Promise((resolve) => {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = accept;
    if (camera) input.setAttribute('capture', 'environment');
    const end = () => {
      input.remove();
      resolve(input.files?.[0] ?? null);
    };
    input.onchange = end;
    input.oncancel = end;
    // Safari may never tell of the choice when the field stands outside the page.
    input.hidden = true;
    document.body.append(input);
    input.click();
  });
}

function toFile({ name, type, text, base64 }: TestFile): File {
  const content = base64 === undefined ? (text ?? '') : Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0));
  return new File([content], name, { type });
}

const ACCEPT = { photo: 'image/*', video: 'video/*', mixed: 'image/*,video/*' };

async function openMedia(options: Media, camera: boolean): Promise<Picked> {
  const permission = camera ? 'camera' : 'photo';
  if (grants[permission] !== 'granted') return refuse(options);
  const file = await ask(ACCEPT[options.mediaType], camera);
  return file ? toPickedFile(file) : { didCancel: true };
}

export async function openCamera(options: Media): Promise<Picked> {
  return openMedia(options, true);
}

export async function openLibrary(options: Media): Promise<Picked> {
  return openMedia(options, false);
}

/** The browser's own dialog ends with its page. */
export const takeLate = async (): Promise<null> => null;

export async function openDocuments(types: string[]): Promise<PickedFile> {
  const file = await ask(types.includes('*/*') ? '' : types.join(','), false);
  if (!file) throw new PlatformError('cancelled');
  return toPickedFile(file);
}

export async function cameraRoll({ first, after }: { first: number; after?: string }): Promise<CameraRollPage> {
  const start = after ? Number(after) : 0;
  const end = start + first;
  return {
    edges: roll.slice(start, end).map((image) => ({ node: { image } })),
    page_info: { end_cursor: String(Math.min(end, roll.length)), has_next_page: end < roll.length },
  };
}

export async function checkPermission(permission: Permission): Promise<Grant> {
  return grants[permission];
}

export async function requestPermission(permission: Permission, _reason?: string): Promise<Grant> {
  if (grants[permission] === 'undetermined') grants[permission] = 'granted';
  return grants[permission];
}

export const testing: PickersTesting = exposeTesting('pickers', {
  nextFiles(files: TestFile[]) {
    next = [...files];
  },
  async cameraRoll(files: TestFile[]) {
    roll = await Promise.all(files.map((file) => toPickedFile(toFile(file))));
  },
  grant(permission: Permission, grant: Grant) {
    grants[permission] = grant;
  },
});
