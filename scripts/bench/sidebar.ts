import path from 'node:path';
import { build } from 'esbuild';
import { chromium } from 'playwright-core';
import { findChromium } from '../lib/install.mjs';
import { root } from '../lib/run.mjs';

/** The selectors as a script for the page, without the rest of the app. */
async function bundle(): Promise<string> {
  const { outputFiles } = await build({
    entryPoints: [path.join(root, 'scripts/bench/sidebar/measure.ts')],
    bundle: true,
    write: false,
    globalName: 'sidebar',
    alias: { 'react-native': 'react-native-web' },
    resolveExtensions: ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.js', '.json'],
    loader: { '.js': 'jsx' },
    define: {
      __DEV__: 'false',
      'process.env.NODE_ENV': '"production"',
      'process.env.EXPO_OS': '"web"',
      'process.env.EXPO_PUBLIC_BREVLO_CONFIG': '""',
    },
  });
  return outputFiles[0]?.text ?? '';
}

/** The list of 1000 channels after one new post. */
export async function run(): Promise<{ name: string; value: string }[]> {
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    const page = await browser.newPage();
    await page.addScriptTag({ content: await bundle() });
    const rows = [];
    for (const [sorting, name] of Object.entries({ alpha: 'by name', recent: 'by activity' })) {
      const time: number = await page.evaluate(`sidebar.measure('${sorting}')`);
      rows.push({ name: `1000 channels ${name}, after one new post`, value: `${time.toFixed(1)} ms` });
    }
    return rows;
  } finally {
    await browser.close();
  }
}
