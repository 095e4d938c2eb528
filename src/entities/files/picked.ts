import type { AnyFile } from '@/entities/files/kinds';
import { removePicked } from '@/platform/files';
import type { StoreState } from '@/store/state';

// The browser keeps a copy of each picked file, so that an upload can begin anew after a reload.

const DAY = 24 * 60 * 60 * 1000;

const getUris = (files: readonly (AnyFile | undefined)[]): Set<string> =>
  new Set(files.flatMap((file) => file?.localPath || file?.uri || []));

const remove = (isUnused: (uri: string, pickedAt: number) => boolean): Promise<void> =>
  removePicked(isUnused).catch((error: unknown) => console.warn('Copies of picked files stayed', error));

/** For files that may not be attached, that the person has taken back, or that the server has. */
export async function forgetPicked(files: readonly AnyFile[]): Promise<void> {
  const uris = getUris(files);
  if (uris.size) await remove((uri) => uris.has(uri));
}

export const forgetAllPicked = (): Promise<void> => remove(() => true);

/** Removes what earlier sessions left. Fresh copies may be in use in another tab, or on a page that is open. */
export function forgetLeftPicked({ entities, views }: StoreState): Promise<void> {
  const drafts = [...Object.values(views.channel.drafts), ...Object.values(views.thread.drafts)];
  const kept = drafts.flatMap((draft) => draft?.files ?? []);
  const used = getUris([...kept, ...Object.values(entities.files.files)]);
  const before = Date.now() - DAY;
  return remove((uri, pickedAt) => pickedAt < before && !used.has(uri));
}
