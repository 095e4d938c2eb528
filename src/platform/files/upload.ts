import { postForm } from '../http/form';
import { FormParts } from '../http/multipart';
import { withLogin } from '../http/session';
import type { Answer } from '../http/types';
import { DEFAULT_TIMEOUT, startTransfer } from './transfer';
import type { Transfer, UploadOptions } from './types';

export function upload({ url, method, headers, form, timeout = DEFAULT_TIMEOUT }: UploadOptions): Transfer<Answer> {
  return startTransfer(async (signal, onProgress) => {
    if (!(form instanceof FormParts)) throw new TypeError('The form comes from another place.');
    return postForm({ url, method, headers: withLogin(url, headers), form, timeout, signal, onProgress });
  });
}
