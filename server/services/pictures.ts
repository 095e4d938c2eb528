import { createHash } from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';
import { crc32, deflateSync } from 'node:zlib';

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

const plainSizes: [start: string, size: Size][] = [
  ['banners/', { width: 382, height: 128 }],
  ['illustrations/', { width: 64, height: 64 }],
  ['video/', { width: 480, height: 360 }],
];

/** A picture of the content host. One that has not been drawn yet is a plain area in a colour of its own. */
export function picture(name: string): Buffer {
  const size = plainSizes.find(([start]) => name.startsWith(start))?.[1] ?? { width: 128, height: 128 };
  return assetData(`content/${name}`, name) ?? plainPicture(name, size);
}

export function plainPicture(name: string, { width, height }: Size): Buffer {
  const [red = 0, green = 0, blue = 0] = createHash('sha256').update(name).digest();
  // One colour of a palette fills the whole picture, one bit a pixel, so that even a large one stays tiny.
  const row = Buffer.alloc(1 + Math.ceil(width / 8));
  const pixels = deflateSync(Buffer.concat(Array.from({ length: height }, () => row)));
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  header.set([1, 3, 0, 0, 0], 8);
  return Buffer.concat([
    Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]),
    chunk('IHDR', header),
    chunk('PLTE', Buffer.from([red, green, blue].map((value) => 80 + (value % 150)))),
    chunk('IDAT', pixels),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

function chunk(kind: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(kind, 'latin1'), data]);
  const length = Buffer.alloc(4);
  length.writeUInt32BE(data.length);
  const sum = Buffer.alloc(4);
  sum.writeUInt32BE(crc32(body));
  return Buffer.concat([length, body, sum]);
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

/** The size and type of a picture that somebody has uploaded, or nothing when it is none. */
export async function readPicture(data: Buffer): Promise<(Size & { type: string }) | undefined> {
  try {
    const { default: sharp } = await import('sharp');
    const { width, height, format, orientation = 1 } = await sharp(data).metadata();
    if (!width || !height || !format) return undefined;
    // A phone stores pictures as the sensor saw them and only notes how they were held.
    const turned = orientation > 4;
    return { width: turned ? height : width, height: turned ? width : height, type: `image/${format}` };
  } catch {
    return undefined;
  }
}
