/** The leading numbers of a dotted version, or null when the text begins with none. A label after "-" is left out. */
function parseVersion(version: string): number[] | null {
  const numbers = /^v?(\d+(?:\.\d+)*)/.exec(version.trim())?.[1];
  return numbers ? numbers.split('.').map(Number) : null;
}

/** Negative, 0 or positive as `a` is older than, equal to or newer than `b`; null when one of them is no version. */
export function compareVersions(a: string, b: string): number | null {
  const left = parseVersion(a);
  const right = parseVersion(b);
  if (!left || !right) return null;
  for (let i = 0; i < 3; i++) {
    const difference = (left[i] ?? 0) - (right[i] ?? 0);
    if (difference !== 0) return difference;
  }
  return 0;
}

/** False for a text that is no version, such as the one before the first answer of the server. */
export function isMinimumServerVersion(version: string, major: number, minor = 0, patch = 0): boolean {
  const difference = compareVersions(version, `${major}.${minor}.${patch}`);
  return difference !== null && difference >= 0;
}

/** Their stored state cannot be taken over. */
const REFUSED_VERSIONS = ['1.29.0'];

export const validatePreviousVersion = (version: string | null | undefined): boolean =>
  Boolean(version) && !REFUSED_VERSIONS.includes(version ?? '');
