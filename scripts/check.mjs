// Types, lint, the direction of imports and the texts: what can be said of the code without running it.
import { installPackages } from './lib/install.mjs';
import { run, tool } from './lib/run.mjs';

const CHECKS = {
  types: [tool('typescript', 'bin/tsc'), '--noEmit'],
  lint: [tool('@biomejs/biome', 'bin/biome'), 'check', '--diagnostic-level=warn', '--error-on-warnings', '.'],
  imports: ['scripts/check-imports.mjs'],
  texts: [tool('tsx', 'dist/cli.mjs'), 'scripts/check-catalogues.ts'],
};

export async function check() {
  const results = await Promise.all(
    Object.entries(CHECKS).map(async ([name, args]) => ({
      name,
      ...(await run(process.execPath, args, { capture: true })),
    })),
  );
  for (const { name, code, output } of results) {
    console.log(code === 0 ? `ok    ${name}` : `FAIL  ${name}\n${output}`);
  }
  return { passed: results.filter((r) => r.code === 0).length, failed: results.filter((r) => r.code !== 0).length };
}

if (process.argv[1] === import.meta.filename) {
  await installPackages();
  const { failed } = await check();
  process.exit(failed ? 1 : 0);
}
