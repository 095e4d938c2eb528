// Refuses imports against the direction of the house: a room may only use what stands to its left.
// Type imports are free, since they leave nothing behind when the code runs.
import fs from 'node:fs';
import path from 'node:path';

// Among the screens, messages are read, written and listed in many places; the others stand side by side.
const ORDER = [
  'platform',
  'i18n',
  'client',
  'store',
  'entities',
  'shell',
  'ui',
  'markdown',
  'composer',
  'posts',
  'board',
];
const SCREENS = ['channels', 'companies', 'search', 'auth', 'settings', 'share'];
const FREE = ['common', 'config'];
/** What the tests use may read everything, and of the app only the entry offers it. */
const TOOLS = 'testing';

const rank = (room) => {
  if (FREE.includes(room)) return -1;
  if (ORDER.includes(room)) return ORDER.indexOf(room);
  if (SCREENS.includes(room)) return ORDER.length;
  if (room === 'app' || room === TOOLS) return ORDER.length + 1;
  return undefined;
};

function* sources(folder) {
  for (const entry of fs.readdirSync(folder, { withFileTypes: true })) {
    const file = path.join(folder, entry.name);
    if (entry.isDirectory()) yield* sources(file);
    else if (/\.tsx?$/.test(entry.name)) yield file;
  }
}

const IMPORT =
  /(?:^|\n)\s*(?:import|export)\s+(?!type\b)(?:[^'";]*?\sfrom\s+)?['"]([^'"]+)['"]|\b(?:import|require)\(\s*['"]([^'"]+)['"]\s*\)/g;

const isTypesOnly = (statement) => {
  const names = /\{([^}]*)\}/.exec(statement);
  return (
    /^\s*(?:import|export)\s*\{/.test(statement) &&
    names?.[1].split(',').every((n) => !n.trim() || /^\s*type\s/.test(n))
  );
};

const problems = [];
for (const file of sources('src')) {
  const from = file.split(path.sep)[1].replace(/\.tsx?$/, '');
  if (/\.test\.tsx?$/.test(file) || from === TOOLS) continue;
  const text = fs.readFileSync(file, 'utf8');
  for (const match of text.matchAll(IMPORT)) {
    const target = match[1] ?? match[2];
    let reached;
    if (target.startsWith('@/')) reached = path.join('src', target.slice(2));
    else if (target.startsWith('.')) reached = path.join(path.dirname(file), target);
    else continue;
    const [top, to] = reached.split(path.sep);
    if (top !== 'src' || to === from || isTypesOnly(match[0])) continue;
    const [a, b] = [rank(from), rank(to)];
    if (a === undefined || b === undefined)
      problems.push(`${file}: no place is set for "${a === undefined ? from : to}"`);
    else if (b > a) problems.push(`${file}: ${from} may not use ${target}`);
  }
}
for (const problem of problems) console.error(problem);
process.exit(problems.length ? 1 : 0);
