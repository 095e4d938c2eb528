import { PlatformError } from '../common';

/** "file:///a", "file://a", "file:/a" and "/a" all name the same file. */
export function toPath(path: string): string {
  const bare = path.replace(/^file:\/+/i, '/');
  return bare.length > 1 ? bare.replace(/\/+$/, '') : bare;
}

/** The address of a path. The phone reads it as one of the web, where "#", "?" and "%" have a meaning. */
export function toFileUrl(path: string): string {
  return `file://${encodeURI(toPath(path)).replace(/[?#]/g, encodeURIComponent)}`;
}

/** The bare path, refused when it leads out of these folders. */
export function checkedPath(path: string, roots: string[]): string {
  const bare = toPath(path);
  const inside = roots.some((root) => bare === root || bare.startsWith(`${root}/`));
  if (!inside || bare.split('/').some((part) => part === '..' || part === '.')) {
    throw new PlatformError('refused', 'This file lies outside the folders of the app.');
  }
  return bare;
}

export function fileName(path: string): string {
  return path.slice(path.lastIndexOf('/') + 1);
}

/** The path without its extension, when it has one. */
export function withoutExtension(path: string): string {
  const name = fileName(path);
  const dot = name.lastIndexOf('.');
  return dot > 0 ? path.slice(0, path.length - name.length + dot) : path;
}

const RESERVED = /[/\\:*?"<>|]/g;
const CONTROL = /\p{Cc}/gu;
const MAX_BYTES = 200;

/** A name that comes from outside, made fit to be one part of a path. */
export function safeFileName(name: string): string {
  const clean = name
    .replace(CONTROL, '')
    .replace(RESERVED, '_')
    .replace(/^[.\s]+/, '')
    .replace(/[.\s]+$/, '');
  if (!clean) return 'file';
  const dot = clean.lastIndexOf('.');
  const extension = dot > 0 && clean.length - dot <= 12 ? clean.slice(dot) : '';
  let left = MAX_BYTES - byteLength(extension);
  let stem = '';
  for (const letter of clean.slice(0, clean.length - extension.length)) {
    left -= byteLength(letter);
    if (left < 0) break;
    stem += letter;
  }
  return stem + extension;
}

/** File systems count bytes, and a letter may take four. */
function byteLength(text: string): number {
  let bytes = 0;
  for (const letter of text) {
    const code = letter.codePointAt(0) ?? 0;
    bytes += code < 0x80 ? 1 : code < 0x800 ? 2 : code < 0x10000 ? 3 : 4;
  }
  return bytes;
}
