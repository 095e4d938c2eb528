import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { findChromium } from './install.mjs';
import { run, tool } from './run.mjs';

/** Runs the browser tests on a build of the app; further arguments go to Playwright. */
export async function browserTests(web, args = []) {
  const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'brevlo-e2e-'));
  const report = path.join(folder, 'report.json');
  const { code } = await run(
    process.execPath,
    [tool('@playwright/test', 'cli.js'), 'test', '--reporter=list,json', ...args],
    {
      env: { BREVLO_WEB: web, CHROMIUM: findChromium(), PLAYWRIGHT_JSON_OUTPUT_FILE: report },
    },
  );
  const stats = fs.existsSync(report) ? JSON.parse(fs.readFileSync(report, 'utf8')).stats : undefined;
  fs.rmSync(folder, { recursive: true, force: true });
  const failed = stats?.unexpected ?? 0;
  return { passed: (stats?.expected ?? 0) + (stats?.flaky ?? 0), failed: Math.max(failed, code === 0 ? 0 : 1) };
}
