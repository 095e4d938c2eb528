// The browser tests alone; arguments go to Playwright: npm run test:e2e -- navigation --headed
import { build } from './lib/build.mjs';
import { browserTests } from './lib/e2e.mjs';
import { installBrowser, installPackages } from './lib/install.mjs';

try {
  await installPackages();
  await installBrowser();
  const { passed, failed } = await browserTests(await build('web'), process.argv.slice(2));
  console.log(`\n${passed} passed, ${failed} failed`);
  process.exit(failed ? 1 : 0);
} catch (error) {
  console.error(error.message);
  process.exit(1);
}
