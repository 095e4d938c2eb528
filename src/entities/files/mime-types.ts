import table from '@/common/mime-types.json';

const groups: Record<string, Record<string, string>> = table;
const DEFAULT_TYPE = 'application/octet-stream';

type Tables = { extensionByType: Map<string, string>; typeByExtension: Map<string, string> };

/** Of several extensions the first one counts, and of several types the last one. */
function buildTables(): Tables {
  const extensionByType = new Map<string, string>();
  const typeByExtension = new Map<string, string>();
  for (const [group, types] of Object.entries(groups)) {
    for (const [name, text] of Object.entries(types)) {
      const type = `${group}/${name}`;
      const extensions = text.split(' ');
      extensionByType.set(type, extensions[0] ?? '');
      for (const extension of extensions) typeByExtension.set(extension, type);
    }
  }
  return { extensionByType, typeByExtension };
}

let built: Tables | undefined;
function getTables(): Tables {
  built ??= buildTables();
  return built;
}

/** What follows the last dot; all of the name when it has none. */
export const afterLastDot = (name: string): string => name.slice(name.lastIndexOf('.') + 1);

export const lookupMimeType = (fileName: string): string =>
  getTables().typeByExtension.get(afterLastDot(fileName).toLowerCase()) ?? DEFAULT_TYPE;

export function getExtensionFromMime(type: unknown): string | false {
  if (typeof type !== 'string') return false;
  const mediaType = type.trimStart().split(/[;\s]/, 1)[0]?.toLowerCase() ?? '';
  return getTables().extensionByType.get(mediaType) ?? false;
}

export function getExtensionFromContentDisposition(value: string | null | undefined): string | null {
  const extension = /inline;filename=".*\.([a-z]+)";/i.exec(value ?? '')?.[1]?.toLowerCase();
  return extension && getTables().typeByExtension.has(extension) ? extension : null;
}
