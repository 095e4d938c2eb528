import { badRequest } from './errors';
import type { Input } from './input';

export type Fault = { status: number; id: string; message: string; kind: string; late: boolean };
type Rule = { method: string; path: string[]; times: number; fault?: Fault; delay?: number };

// A path that begins with "{s}" lies directly on the server, any other one under the API.
const fullPath = (path: string): string[] =>
  (path.startsWith('{s}') ? path.slice(3) : `/api/v4${path}`).split('/').slice(1);

/** What a test has asked to go wrong, or to take its time. */
export class Rules {
  private rules: Rule[] = [];

  clear(): void {
    this.rules = [];
  }

  fail(input: Input): void {
    const status = input.number('status') ?? 500;
    this.add(input, {
      fault: {
        status,
        id: input.text('id') || 'local.test',
        message: input.text('message') || 'The test has asked for this error.',
        kind: input.text('kind') || 'json',
        late: input.flag('late'),
      },
    });
  }

  delay(input: Input): void {
    this.add(input, { delay: input.number('ms') ?? 0 });
  }

  private add(input: Input, rule: Pick<Rule, 'fault' | 'delay'>): void {
    if (!input.text('path')) throw badRequest('A path is needed.');
    this.rules.push({
      method: input.text('method').toUpperCase() || 'GET',
      path: fullPath(input.text('path')),
      times: input.number('times') ?? 1,
      ...rule,
    });
  }

  /** Takes the rules that hold for this call: at most one fault and one delay. */
  take(method: string, path: string): { fault?: Fault; delay?: number } {
    const parts = path.split('/').slice(1);
    const matches = (rule: Rule) =>
      rule.times > 0 &&
      rule.method === method &&
      rule.path.length === parts.length &&
      rule.path.every((part, index) => part === '*' || part === parts[index]);
    const fault = this.rules.find((rule) => rule.fault && matches(rule));
    const delay = this.rules.find((rule) => rule.delay !== undefined && matches(rule));
    for (const rule of [fault, delay]) if (rule) rule.times -= 1;
    return { fault: fault?.fault, delay: delay?.delay };
  }
}
