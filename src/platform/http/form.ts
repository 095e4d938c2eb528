import { contentDisposition, contentType, type FormParts } from './multipart';
import { type FormSender, sendForm } from './send';

/** The toolkit sends files by their address; its form asks this object for the parts and their headers. */
function toBody(form: FormParts): FormData {
  const parts = form.parts.map((part) => {
    const headers = { 'content-disposition': contentDisposition(part) };
    if (typeof part.value === 'string') return { string: part.value, headers, fieldName: part.name };
    return {
      ...part.value,
      headers: { ...headers, 'content-type': contentType(part.value) },
      fieldName: part.name,
    };
  });
  return Object.assign(new FormData(), { getParts: () => parts });
}

export const postForm: FormSender = async ({ form, ...request }) =>
  // The phone chooses the text between the parts itself and adds it to this type.
  sendForm({ ...request, body: toBody(form), contentType: 'multipart/form-data' });
