import mimeDb from 'mime-db';

type MimeType = { source?: string; extensions?: readonly string[] };

const database: Record<string, MimeType> = mimeDb;
const DEFAULT_TYPE = 'application/octet-stream';

/** How far a source is trusted when several types list one extension. */
const SOURCES: (string | undefined)[] = ['nginx', 'apache', undefined, 'iana'];
const rank = (type: string) => SOURCES.indexOf(database[type]?.source);

function once<T>(build: () => T): () => T {
  let built: T | undefined;
  return () => {
    built ??= build();
    return built;
  };
}

const withExtensions = () =>
  Object.entries(database).flatMap(([type, { extensions }]): [string, readonly string[]][] =>
    extensions?.length ? [[type, extensions]] : [],
  );

const getMimeTables = once(() => {
  const extensionsByType = new Map(withExtensions());
  const typeByExtension = new Map<string, string>();
  for (const [type, extensions] of extensionsByType) {
    for (const extension of extensions) {
      const kept = typeByExtension.get(extension);
      const isBetter =
        kept !== undefined &&
        kept !== DEFAULT_TYPE &&
        (rank(kept) > rank(type) || (rank(kept) === rank(type) && kept.startsWith('application/')));
      if (!isBetter) typeByExtension.set(extension, type);
    }
  }
  return { extensionsByType, typeByExtension };
});

/** For file names the last type that lists an extension counts. */
const getTypeByExtension = once(
  () => new Map(withExtensions().flatMap(([type, extensions]) => extensions.map((extension) => [extension, type]))),
);

/** What follows the last dot; all of the name when it has none. */
export const afterLastDot = (name: string): string => name.slice(name.lastIndexOf('.') + 1);

export const lookupMimeType = (fileName: string): string =>
  getTypeByExtension().get(afterLastDot(fileName).toLowerCase()) ?? DEFAULT_TYPE;

export function getExtensionFromMime(type: unknown): string | false {
  if (typeof type !== 'string') return false;
  const mediaType = type.trimStart().split(/[;\s]/, 1)[0]?.toLowerCase() ?? '';
  return getMimeTables().extensionsByType.get(mediaType)?.[0] ?? false;
}

export function getExtensionFromContentDisposition(value: string | null | undefined): string | null {
  const extension = /inline;filename=".*\.([a-z]+)";/i.exec(value ?? '')?.[1]?.toLowerCase();
  return extension && getMimeTables().typeByExtension.has(extension) ? extension : null;
}
