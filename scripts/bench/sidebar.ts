import { chromium } from 'playwright-core';
import { bundle } from '../lib/bundle.mjs';
import { findChromium } from '../lib/install.mjs';

/** The list of 1000 channels after one new post. */
export async function run(): Promise<{ name: string; value: string }[]> {
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    const page = await browser.newPage();
    await page.addScriptTag({ content: await bundle('scripts/bench/sidebar/measure.ts', 'sidebar') });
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
