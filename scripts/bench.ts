// Measures what users notice and prints a table. It never fails a build.
import fs from 'node:fs';
import path from 'node:path';

type Row = { name: string; value: string };
type Bench = { run(): Promise<Row[]> };

const folder = path.join(__dirname, 'bench');
const wanted = process.argv.slice(2);

async function main() {
  for (const file of fs.readdirSync(folder).sort()) {
    const name = file.replace(/\.ts$/, '');
    if (!file.endsWith('.ts') || (wanted.length && !wanted.includes(name))) continue;
    const bench = (await import(path.join(folder, file))) as Bench;
    for (const row of await bench.run()) console.log(`${name.padEnd(13)} ${row.name.padEnd(64)} ${row.value}`);
  }
}

void main();
