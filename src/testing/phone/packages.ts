import fs from 'node:fs';
import path from 'node:path';

const NAME = /\b(?:Name\(|moduleName = )"(\w+)"/;
const PART = /\b(?:Async)?Function(?:<[^>]*>)?\("(\w+)"|\bClass(?:<[^>]*>)?\("?(\w+)/g;

function* sources(folder: string): Generator<string> {
  for (const entry of fs.readdirSync(folder, { withFileTypes: true })) {
    const file = path.join(folder, entry.name);
    if (entry.isDirectory()) yield* sources(file);
    else if (entry.name.endsWith('.kt')) yield file;
  }
}

/**
 * The native modules that the installed packages bring to a phone, with the names of their functions and classes.
 * They are read from the packages' own sources, so that a stand-in cannot offer what a phone does not have.
 */
export function readPackages(): Map<string, string[]> {
  const modules = new Map<string, string[]>();
  for (const name of fs.readdirSync('node_modules').filter((entry) => /^expo(-|$)/.test(entry))) {
    const folder = `node_modules/${name}/android/src/main`;
    if (!fs.existsSync(folder)) continue;
    for (const file of sources(folder)) {
      const text = fs.readFileSync(file, 'utf8');
      const module = NAME.exec(text)?.[1];
      if (module)
        modules.set(
          module,
          [...text.matchAll(PART)].map((part) => part[1] ?? part[2] ?? ''),
        );
    }
  }
  return modules;
}
