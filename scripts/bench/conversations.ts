import { chromium } from 'playwright-core';
import { bundle } from '../lib/bundle.mjs';
import { findChromium } from '../lib/install.mjs';

/** The list of 1000 conversations after one new post. */
export async function run(): Promise<{ name: string; value: string }[]> {
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    const page = await browser.newPage();
    await page.addScriptTag({ content: await bundle('scripts/bench/conversations/measure.ts', 'conversations') });
    const time: number = await page.evaluate('conversations.measure()');
    return [{ name: '1000 conversations and their badge, after one new post', value: `${time.toFixed(1)} ms` }];
  } finally {
    await browser.close();
  }
}
