import type { FilePart, Form } from './types';

export type Part = { name: string; value: string | FilePart };

/** The parts of a form and the text that separates them. Each system sends them in its own way. */
export class FormParts implements Form {
  readonly parts: Part[] = [];
  private readonly boundary =
    `brevlo-${Array.from({ length: 4 }, () => Math.random().toString(36).slice(2, 10)).join('')}`;

  append(name: string, value: string | FilePart): void {
    this.parts.push({ name, value });
  }

  getBoundary(): string {
    return this.boundary;
  }
}

// A percent-encoded name followed by its long form: the only name that may close its own quotes.
const DOUBLE_FORM = /^[^"\r\n]*"; filename\*="utf-8''[^"\r\n]*$/;

function quoted(text: string): string {
  return text.replace(/\r\n|\r|\n/g, '%0D%0A').replace(/"/g, '%22');
}

export function contentDisposition({ name, value }: Part): string {
  const field = `form-data; name="${quoted(name)}"`;
  if (typeof value === 'string') return field;
  return `${field}; filename="${DOUBLE_FORM.test(value.name) ? value.name : quoted(value.name)}"`;
}

export function contentType(part: FilePart): string {
  return /^[\w.+-]+\/[\w.+-]+(;[^\r\n]*)?$/.test(part.type ?? '') ? (part.type ?? '') : 'application/octet-stream';
}

/** The headers of a form: its own type stands over any given one. */
export function withoutContentType(headers: Record<string, string>): Record<string, string> {
  return Object.fromEntries(Object.entries(headers).filter(([name]) => name.toLowerCase() !== 'content-type'));
}
