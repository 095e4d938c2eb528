import fs from 'node:fs';
import path from 'node:path';
import { sid } from '../ids';
import { typeOfName } from '../routes/files';
import { isPng, ownSize, picture } from '../services/pictures';
import type { StoredPost, World } from '../world';

/** The smallest PDF that viewers open: one page with one line. */
function pdf(line: string): Buffer {
  const text = `BT /F1 24 Tf 72 720 Td (${line}) Tj ET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ];
  let file = '%PDF-1.4\n';
  const offsets = objects.map((object, index) => {
    const offset = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${offsets.join('')}`;
  const trailer = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`;
  return Buffer.from(file + table + trailer, 'latin1');
}

/** An archive with nothing in it is only its own table of contents. */
const emptyZip = Buffer.concat([Buffer.from('PK\x05\x06', 'latin1'), Buffer.alloc(18)]);

const contents: Record<string, () => Buffer> = {
  'minutes.pdf': () => pdf('Minutes of the meeting'),
  'notes.txt': () => Buffer.from('Bring the keys.\nAsk about the roof.\nWater the plants.\n'),
  'tour.webm': () => fs.readFileSync(path.join(__dirname, 'tour.webm')),
  'archive.zip': () => emptyZip,
  LICENCE: () => Buffer.from('You may do with this whatever you like.\n'),
};

const known = new Map<string, Buffer>();

function dataOf(name: string): Buffer {
  const data = known.get(name) ?? contents[name]?.() ?? picture(`files/${name}`);
  known.set(name, data);
  return data;
}

/** Attaches a file to a seeded post and gives its id, which is made of both names. */
export function seedFile(world: World, post: StoredPost, name: string): string {
  const postName = post.id.slice('post'.length).replace(/x+$/, '');
  const id = sid('file', `${postName}${name}`.slice(0, 22));
  const data = dataOf(name);
  const isPicture = isPng(data);
  const { width, height } = isPicture ? ownSize(data) : { width: 0, height: 0 };
  world.files.set(id, {
    id,
    user_id: post.user_id,
    post_id: post.id,
    channel_id: post.channel_id,
    name,
    extension: name.includes('.') ? (name.split('.').at(-1) ?? '') : '',
    size: data.length,
    mime_type: typeOfName(name),
    width,
    height,
    has_preview_image: isPicture,
    create_at: post.create_at,
    data: () => data,
  });
  return id;
}
