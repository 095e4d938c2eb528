import { networkError, toAnswer } from './answer';
import { type FormParts, withoutContentType } from './multipart';
import { credentialsFor, notKept, withoutSession } from './session';
import type { Answer, FetchOptions } from './types';

type TextRequest = Omit<FetchOptions, 'body'> & { body?: string; timeout: number };

/**
 * A change that is saved while a page is being closed would end with it. Browsers take along only what is short, and refuse
 * what is too much at once, as a hidden page may ask for by POST.
 */
const outlivesPage = (method: string, body = ''): boolean =>
  method === 'PUT' && typeof document !== 'undefined' && document.visibilityState === 'hidden' && body.length < 10_000;

/** Sends text or nothing. The time runs anew once the answer has begun and at each piece of it. */
export async function sendText(url: string, options: TextRequest): Promise<Answer> {
  const method = (options.method ?? 'GET').toUpperCase();
  const controller = new AbortController();
  let timer = setTimeout(() => controller.abort(), options.timeout);
  const moved = () => {
    clearTimeout(timer);
    timer = setTimeout(() => controller.abort(), options.timeout);
  };
  try {
    const response = await fetch(url, {
      ...notKept,
      method,
      headers: withoutSession(url, options.headers ?? {}),
      body: options.body,
      credentials: credentialsFor(url, options.credentials),
      signal: controller.signal,
      keepalive: outlivesPage(method, options.body),
    });
    moved();
    return toAnswer(response, await readText(response, moved), url);
  } catch {
    throw networkError();
  } finally {
    clearTimeout(timer);
  }
}

async function readText(response: Response, moved: () => void): Promise<string> {
  const reader = response.body?.getReader?.();
  if (!reader) return response.text();
  const decoder = new TextDecoder();
  let text = '';
  for (let piece = await reader.read(); !piece.done; piece = await reader.read()) {
    moved();
    text += decoder.decode(piece.value, { stream: true });
  }
  return text + decoder.decode();
}

export type FormRequest = {
  url: string;
  method?: string;
  headers?: Record<string, string>;
  credentials?: 'include' | 'omit';
  /** Longest time without movement. */
  timeout: number;
  /** The form in the shape that this system's request object takes. */
  body: Parameters<XMLHttpRequest['send']>[0];
  contentType: string;
  onProgress?: (done: number, total: number) => void;
  signal?: AbortSignal;
};

/** In bytes a millisecond. */
const SLOW_LINE = 20;
const MOST_UNSENT = 1_000_000;

/** Sends a form and tells how far it is; `signal` ends it like a lost network. */
export function sendForm(request: FormRequest): Promise<Answer> {
  return new Promise((resolve, reject) => {
    const xhr = new XMLHttpRequest();
    let timer: ReturnType<typeof setTimeout> | undefined;
    const moved = (done = 0) => {
      // What counts as sent may still stand in the system's queue, which takes no more until a slow line has emptied it.
      const unsent = Math.min(done, MOST_UNSENT);
      clearTimeout(timer);
      timer = setTimeout(() => xhr.abort(), request.timeout + unsent / SLOW_LINE);
    };
    const fail = () => {
      clearTimeout(timer);
      reject(networkError());
    };
    try {
      xhr.open((request.method ?? 'POST').toUpperCase(), request.url);
      const headers = withoutContentType(withoutSession(request.url, request.headers ?? {}));
      for (const [name, value] of Object.entries(headers)) xhr.setRequestHeader(name, value);
      xhr.setRequestHeader('Content-Type', request.contentType);
      xhr.withCredentials = credentialsFor(request.url, request.credentials) === 'include';
      xhr.upload.onprogress = (event) => {
        moved(event.loaded);
        request.onProgress?.(event.loaded, event.lengthComputable ? event.total : 0);
      };
      xhr.onprogress = () => moved();
      xhr.onerror = fail;
      xhr.onabort = fail;
      xhr.onload = () => {
        clearTimeout(timer);
        resolve(toFormAnswer(xhr, request.url));
      };
      request.signal?.addEventListener('abort', () => xhr.abort());
      moved();
      if (request.signal?.aborted) fail();
      else xhr.send(request.body);
    } catch {
      fail();
    }
  });
}

export function parseHeaders(xhr: XMLHttpRequest): Headers {
  const headers = new Headers();
  for (const line of xhr.getAllResponseHeaders().trim().split(/\r?\n/)) {
    const colon = line.indexOf(':');
    if (colon > 0) headers.append(line.slice(0, colon).trim(), line.slice(colon + 1).trim());
  }
  return headers;
}

function toFormAnswer(xhr: XMLHttpRequest, url: string): Answer {
  const text = xhr.responseText;
  // These statuses must not have a body.
  const body = [204, 205, 304].includes(xhr.status) ? null : text;
  const response = new Response(body, { status: xhr.status, statusText: xhr.statusText, headers: parseHeaders(xhr) });
  return toAnswer(response, text, url, xhr.responseURL || url);
}

export type FormSender = (request: Omit<FormRequest, 'body' | 'contentType'> & { form: FormParts }) => Promise<Answer>;
