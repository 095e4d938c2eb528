import { badRequest } from './errors';

export type UploadedFile = { field: string; name: string; type: string; data: Buffer };
export type Form = { texts: Record<string, string>; files: UploadedFile[] };

/**
 * Reads a multipart form. The app names a file twice, the second time as an extended parameter in quotes; that form
 * is against the letter of the standard and common parsers drop such a part, so the few lines are our own.
 */
export function parseForm(body: Buffer, contentType: string): Form {
  const boundary = /boundary=(?:"([^"]+)"|([^;\s]+))/i.exec(contentType);
  const mark = `--${boundary?.[1] ?? boundary?.[2] ?? ''}`;
  if (mark === '--') throw badRequest('The form names no boundary.');
  const form: Form = { texts: {}, files: [] };
  let at = body.indexOf(mark);
  while (at >= 0 && body.toString('latin1', at + mark.length, at + mark.length + 2) !== '--') {
    const head = body.indexOf('\r\n\r\n', at);
    const end = head < 0 ? -1 : body.indexOf(`\r\n${mark}`, head + 4);
    if (end < 0) throw badRequest('The form ends too early.');
    addPart(form, body.toString('utf8', at + mark.length, head), body.subarray(head + 4, end));
    at = end + 2;
  }
  if (at < 0) throw badRequest('The form is empty.');
  return form;
}

function addPart(form: Form, head: string, data: Buffer): void {
  const field = /[;\s]name="([^"]*)"/i.exec(head)?.[1];
  if (field === undefined) throw badRequest('A part of the form has no name.');
  const name = fileName(head);
  if (name === undefined) {
    form.texts[field] = data.toString('utf8');
    return;
  }
  const type = /^content-type:\s*([^\r\n;]+)/im.exec(head)?.[1]?.trim() ?? '';
  form.files.push({ field, name, type, data });
}

function fileName(head: string): string | undefined {
  const extended = /filename\*=(?:"|%22)?utf-8''([^";\r\n]*)/i.exec(head)?.[1];
  const plain = /filename="([^"]*)"/i.exec(head)?.[1]?.replace(/%22/g, '"');
  const name = extended === undefined ? plain : decode(extended);
  return name?.split(/[\\/]/).at(-1);
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
