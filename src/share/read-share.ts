import { getFormattedFileSize } from '@/entities/files/helpers';
import { afterLastDot, getExtensionFromMime, lookupMimeType } from '@/entities/files/mime-types';
import type { MessageDescriptor, MessageValues } from '@/i18n/formatter';
import { stat } from '@/platform/files';
import { checkPermission, requestPermission } from '@/platform/pickers';
import { data } from '@/platform/shareTarget';
import type { SharedFile, SharedItem } from '@/platform/shareTarget/types';
import { MAX_FILE_COUNT } from '@/shell/chat/post-box';
import { getAppCredentials, getCurrentServerUrl, isGuestSession } from '@/shell/session/credentials';

export type ShareFile = SharedFile & { extension: string; size: string; type: string };

/** What was shared into the app, and the session to post it with. */
export type Share = {
  session: { url: string; token: string } | null;
  hasPermission: boolean;
  text: string;
  files: ShareFile[];
  totalSize: number;
  /** A file was shared that is not there. */
  hasFailed: boolean;
};

async function readSession(): Promise<Share['session']> {
  const credentials = await getAppCredentials();
  const url = await getCurrentServerUrl();
  return credentials && url && !isGuestSession(credentials) ? { url, token: credentials.password } : null;
}

async function mayReadFiles(): Promise<boolean> {
  const isGranted = (await checkPermission('readStorage')) === 'granted';
  return isGranted || (await requestPermission('readStorage')) === 'granted';
}

/** Some apps share files without an ending, which their type can tell. */
function describe({ type, value }: SharedItem): Omit<ShareFile, 'size'> {
  const name = value.split(/[\\/]/).at(-1) ?? '';
  const extension = name.includes('.') ? afterLastDot(name) : getExtensionFromMime(type) || '';
  const filename = name.includes('.') || !extension ? name : `${name}.${extension}`;
  return { extension, filename, fullPath: value, mimeType: type || lookupMimeType(filename.toLowerCase()), type };
}

export async function readShare(): Promise<Share> {
  const session = await readSession();
  const share: Share = { session, hasPermission: true, text: '', files: [], totalSize: 0, hasFailed: false };
  if (!session) return share;
  if (!(await mayReadFiles())) return { ...share, hasPermission: false };
  const texts: string[] = [];
  for (const item of await data()) {
    if (item.type === 'text/plain') {
      texts.push(item.value);
      continue;
    }
    const found = await stat(item.value).catch(() => null);
    if (found) {
      share.files.push({ ...describe(item), size: getFormattedFileSize(found) });
      share.totalSize += found.size;
    } else {
      share.hasFailed = true;
    }
  }
  return { ...share, text: texts.join('\n') };
}

type Problem = MessageDescriptor & { values?: MessageValues };

/** Why the share cannot be posted, or null when it can. */
export function findProblem(share: Share, teamId: string, maxFileSize: number): Problem | null {
  const { session, hasPermission, files, totalSize, hasFailed } = share;
  if (hasFailed) return { id: 'mobile.extension.file_error' };
  if (!session) return { id: 'mobile.extension.authentication_required' };
  if (!teamId) {
    const defaultMessage = 'You must belong to a team before you can share files.';
    return { id: 'mobile.extension.team_required', defaultMessage };
  }
  if (!hasPermission) return { id: 'mobile.extension.permission' };
  if (files.length > MAX_FILE_COUNT) return { id: 'mobile.extension.file_limit' };
  if (totalSize > maxFileSize) {
    return { id: 'mobile.extension.max_file_size', values: { size: getFormattedFileSize({ size: maxFileSize }) } };
  }
  return null;
}
