import { readBlob } from '../files/store.web';
import { contentDisposition, contentType, type FormParts } from './multipart';
import { type FormSender, sendForm } from './send';

/** The browser's own form encodes file names its own way, so the body is put together here. */
async function toBody(form: FormParts): Promise<Blob> {
  const pieces: (string | Blob)[] = [];
  for (const part of form.parts) {
    pieces.push(`--${form.getBoundary()}\r\nContent-Disposition: ${contentDisposition(part)}\r\n`);
    if (typeof part.value === 'string') {
      pieces.push('\r\n', part.value, '\r\n');
    } else {
      pieces.push(`Content-Type: ${contentType(part.value)}\r\n\r\n`, await readBlob(part.value.uri), '\r\n');
    }
  }
  pieces.push(`--${form.getBoundary()}--\r\n`);
  return new Blob(pieces);
}

export const postForm: FormSender = async ({ form, ...request }) =>
  sendForm({
    ...request,
    body: await toBody(form),
    contentType: `multipart/form-data; boundary=${form.getBoundary()}`,
  });
