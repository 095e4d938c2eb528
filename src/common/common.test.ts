import { isEmail } from '@/common/email';
import { serializeError } from '@/common/errors';
import { EventEmitter } from '@/common/events';
import { latinise, map } from '@/common/latinise';
import { deepEqual, deepMerge } from '@/common/objects';
import { buildQueryString } from '@/common/query';
import { createIdsSelector, createShallowSelector } from '@/common/selectors';
import { debounce, noteTap, preventDoubleTap, throttle } from '@/common/timing';
import { toTitleCase } from '@/common/title-case';
import { compareVersions, isMinimumServerVersion, validatePreviousVersion } from '@/common/versions';

test('a query keeps its order and encodes names and values', () => {
  expect(buildQueryString({ b: 'x&y=1', a: 0, c: undefined, 'd e': false })).toBe('?b=x%26y%3D1&a=0&c=&d%20e=false');
  expect(buildQueryString({})).toBe('');
});

test.each<[string, number, number, number, boolean]>([
  ['5.31.0.5.31.0.local', 5, 18, 0, true],
  ['4.7.0', 4, 7, 0, true],
  ['4.10.0', 4, 7, 3, true],
  ['4.6.9', 4, 7, 0, false],
  ['', 0, 0, 0, false],
  ['dev', 4, 0, 0, false],
])('whether "%s" is at least %i.%i.%i', (version, major, minor, patch, expected) => {
  expect(isMinimumServerVersion(version, major, minor, patch)).toBe(expected);
});

test('versions compare by number, without their labels', () => {
  expect(compareVersions('1.10.0', '1.9.9')).toBeGreaterThan(0);
  expect(compareVersions('1.2.3-5', '1.2.3')).toBe(0);
  expect(compareVersions('1.2.3', 'next')).toBeNull();
});

test('records compare and merge by content', () => {
  expect(deepEqual({ a: [1, { b: new Set([1]) }] }, { a: [1, { b: new Set([1]) }] })).toBe(true);
  expect(deepEqual({ a: undefined }, { b: undefined })).toBe(false);
  expect(deepEqual([], {})).toBe(false);

  const base = { a: { b: 1, c: [1, 2] }, d: 1 };
  expect(deepMerge(base, { a: { c: [3] } })).toEqual({ a: { b: 1, c: [3] }, d: 1 });
  expect(base.a.c).toEqual([1, 2]);
  deepMerge({}, JSON.parse('{"__proto__": {"polluted": true}}'));
  expect({}).not.toHaveProperty('polluted');
});

test('a stored error has neither functions nor cycles', () => {
  const error: Error & { self?: unknown; shared?: unknown } = new Error('Oops');
  error.self = error;
  const part = { run: () => 1, a: 1 };
  error.shared = [part, part];
  expect(JSON.parse(JSON.stringify(serializeError(error)))).toEqual({
    name: 'Error',
    message: 'Oops',
    stack: error.stack,
    shared: [{ a: 1 }, { a: 1 }],
  });
});

test('a listener that throws or leaves does not stop the others', () => {
  const report = jest.spyOn(console, 'error').mockImplementation(() => {});
  const heard: string[] = [];
  const offs = [
    EventEmitter.on('insert_to_draft', () => {
      throw new Error('Oops');
    }),
    EventEmitter.on('insert_to_draft', (text) => heard.push(text)),
  ];
  EventEmitter.emit('insert_to_draft', 'a');
  for (const off of offs) off();
  EventEmitter.emit('insert_to_draft', 'b');
  expect(heard).toEqual(['a']);
  expect(report).toHaveBeenCalledTimes(1);
  report.mockRestore();
});

test.each([
  [false, [[45, 'c']]],
  [
    true,
    [
      [0, 'a'],
      [50, 'd'],
    ],
  ],
])('a burst of calls becomes one (immediate: %s)', (immediate, expected) => {
  jest.useFakeTimers({ now: 0 });
  const calls: unknown[] = [];
  const call = debounce((name: string) => calls.push([Date.now(), name]), 20, immediate);
  for (const [at, name] of [
    [0, 'a'],
    [10, 'b'],
    [25, 'c'],
    [50, 'd'],
  ] as const) {
    setTimeout(() => call(name), at);
  }
  jest.advanceTimersByTime(69);
  expect(calls).toEqual(expected);
  jest.useRealTimers();
});

test('a second press in quick succession is ignored', () => {
  jest.useFakeTimers({ now: 0 });
  const handler = jest.fn();
  const press = preventDoubleTap(handler, 4000);
  press('a');
  jest.advanceTimersByTime(3999);
  press('b');
  jest.advanceTimersByTime(1);
  press('c');
  // A busy phone gets round to this one late.
  jest.advanceTimersByTime(5000);
  noteTap(performance.now() - 2000);
  press('d');
  expect(handler.mock.calls).toEqual([['a'], ['c']]);
  jest.useRealTimers();
});

test('selectors keep their lists, and do not run again for equal inputs', () => {
  type Numbers = { numbers: number[] };
  const getEven = createIdsSelector([(state: Numbers) => state.numbers], (numbers) =>
    numbers.filter((n) => n % 2 === 0),
  );
  const even = getEven({ numbers: [1, 2, 4] });
  expect(getEven({ numbers: [2, 3, 4] })).toBe(even);
  expect(getEven({ numbers: [4, 2] })).toEqual([4, 2]);

  const getCopy = createShallowSelector([(state: Numbers) => state.numbers], (numbers) => ({ numbers }));
  const copy = getCopy({ numbers: [1] });
  expect(getCopy({ numbers: [1] })).toBe(copy);
  expect(getCopy({ numbers: [2] })).not.toBe(copy);
});

test.each([
  ['anna@post.example', true],
  ['a.b+c@mail.post.example', true],
  ['anna@post', false],
  ['anna@post..example', false],
  ['an na@post.example', false],
  ['a@b@post.example', false],
  [undefined, false],
])('whether %s is an e-mail address', (text, expected) => {
  expect(isEmail(text)).toBe(expected);
});

test('a burst of calls runs once at once and once after the wait', () => {
  jest.useFakeTimers();
  const run = jest.fn();
  const call = throttle(run, 1000, 'a');
  const start = Date.now();
  const times: number[] = [];
  run.mockImplementation(() => times.push(Date.now() - start));
  for (const pause of [0, 100, 100, 5000]) {
    jest.advanceTimersByTime(pause);
    call();
  }
  jest.advanceTimersByTime(5000);
  jest.useRealTimers();
  expect(times).toEqual([0, 1000, 5200]);
  expect(run).toHaveBeenCalledWith('a');
});

test('small texts', () => {
  expect(toTitleCase('hello WORLD')).toBe('Hello World');
  expect(['1.29.0', '', '1.30.0'].map(validatePreviousVersion)).toEqual([false, false, true]);
});

test('writes Latin letters plainly and keeps all others', () => {
  expect(latinise('Crème Brûlée, Straße, Łódź, Ærø, Þórr, Сайн')).toBe('Creme Brulee, Strasse, Lodz, AEro, Þorr, Сайн');
  expect(['ǅ', 'Ǆ', 'ǆ', 'ﬃ', 'ₐ', 'ª', 'ŉ', 'ə'].map(map)).toEqual(['D', 'DZ', 'dz', 'ffi', 'a', 'ª', 'ŉ', 'ə']);
  const changed = Array.from({ length: 0x10000 }, (_, code) => String.fromCharCode(code)).filter((c) => map(c) !== c);
  expect(changed).toHaveLength(826);
});
