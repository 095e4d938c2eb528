import { createHash } from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';
import { notFound } from '../errors';

export type Size = { width: number; height: number };

const ASSETS = path.resolve(__dirname, '../assets');

/** A file below a folder, or nothing when it does not exist or the name leads outside. */
export function fileBelow(folder: string, name: string): string | undefined {
  const file = path.resolve(folder, `.${path.sep}${name}`);
  if (!file.startsWith(folder + path.sep) || name.includes('\0')) return undefined;
  return fs.statSync(file, { throwIfNoEntry: false })?.isFile() ? file : undefined;
}

const read = new Map<string, Buffer>();

/** Reads the first of these files under `server/assets` that exists. Each is read once. */
export function assetData(...names: string[]): Buffer | undefined {
  for (const name of names) {
    const file = read.has(name) ? name : fileBelow(ASSETS, name);
    const data = read.get(name) ?? (file && fs.readFileSync(file));
    if (!data) continue;
    read.set(name, data);
    return data;
  }
  return undefined;
}

/** What the content host has under a name. Every video has the same still. */
export const contentData = (name: string): Buffer | undefined =>
  name.startsWith('video/') ? assetData('files/video.png') : assetData(`content/${name}`, name);

export function picture(name: string): Buffer {
  const data = contentData(name);
  if (!data) throw notFound('There is no such picture.');
  return data;
}

/** What people and channels without a picture of their own have: one of those that are drawn, always the same one. */
export function defaultPicture(folder: 'avatars' | 'channels', name: string): Buffer {
  const files = fs.readdirSync(path.join(ASSETS, folder));
  const [number = 0] = createHash('sha256').update(name).digest();
  return picture(`${folder}/${files[number % files.length]}`);
}

export const isPng = (data: Buffer): boolean => data.subarray(1, 4).toString('latin1') === 'PNG';
export const isGif = (data: Buffer): boolean => data.subarray(0, 3).toString('latin1') === 'GIF';

/** How many pictures a GIF shows one after the other: each has a control block of its own. */
export function frameCount(data: Buffer): number {
  let count = 0;
  const block = Buffer.from([0x21, 0xf9, 0x04]);
  for (let at = data.indexOf(block); at >= 0; at = data.indexOf(block, at + 3)) count += 1;
  return count;
}

/** The size of our own pictures, which are PNG or GIF files. */
export function ownSize(data: Buffer): Size {
  if (isGif(data)) return { width: data.readUInt16LE(6), height: data.readUInt16LE(8) };
  return { width: data.readUInt32BE(16), height: data.readUInt32BE(20) };
}

/** What browsers draw. Others, such as an iPhone's HEIC, are files like any other. */
const DRAWN = ['image/jpeg', 'image/png', 'image/gif', 'image/webp', 'image/avif'];

/** The size and type of a picture that somebody has uploaded, or nothing when it is none. */
export async function readPicture(data: Buffer): Promise<(Size & { type: string }) | undefined> {
  try {
    const { default: sharp } = await import('sharp');
    const { width, height, mediaType: type = '', orientation = 1 } = await sharp(data).metadata();
    if (!width || !height || !DRAWN.includes(type)) return undefined;
    // A phone stores pictures as the sensor saw them and only notes how they were held.
    const turned = orientation > 4;
    return { width: turned ? height : width, height: turned ? width : height, type };
  } catch {
    return undefined;
  }
}
