import { isRecord } from '@/platform/common';
import { badRequest } from './errors';

/** What a caller sent, read field by field: a field of the wrong kind is the caller's mistake, not a crash. */
export class Input {
  constructor(readonly value: unknown) {}

  field(name: string): unknown {
    return isRecord(this.value) && Object.hasOwn(this.value, name) ? this.value[name] : undefined;
  }

  has(name: string): boolean {
    return this.field(name) !== undefined;
  }

  /** The text, or "" when the field is not there. */
  text(name: string): string {
    const value = this.field(name) ?? '';
    if (typeof value !== 'string') throw badRequest(`The field "${name}" must be text.`);
    return value;
  }

  number(name: string): number | undefined {
    const value = this.field(name) ?? undefined;
    if (value !== undefined && (typeof value !== 'number' || !Number.isFinite(value))) {
      throw badRequest(`The field "${name}" must be a number.`);
    }
    return value;
  }

  flag(name: string): boolean {
    return this.field(name) === true;
  }

  /** The named record, or the whole body. */
  record(name?: string): Record<string, unknown> {
    const value = name === undefined ? this.value : (this.field(name) ?? {});
    if (!isRecord(value)) throw badRequest(`${name === undefined ? 'The body' : `"${name}"`} must be a record.`);
    return value;
  }

  /** A record of settings, whose values are all text: the named one, or the whole body. */
  textRecord(name?: string): Record<string, string> {
    return Object.fromEntries(Object.entries(this.record(name)).map(([key, value]) => [key, String(value)]));
  }

  textsOf(name: string): string[] {
    return new Input(this.field(name) ?? []).texts();
  }

  /** The whole body as a list of texts. */
  texts(): string[] {
    return this.list().map((item) => {
      if (typeof item !== 'string') throw badRequest('The list must hold texts.');
      return item;
    });
  }

  /** The whole body as a list of records. */
  records(): Input[] {
    return this.list().map((item) => new Input(item));
  }

  private list(): unknown[] {
    if (!Array.isArray(this.value)) throw badRequest('A list is needed.');
    return this.value;
  }
}
