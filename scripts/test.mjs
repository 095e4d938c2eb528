// Everything that must hold before a change lands. Ends with one line that counts it all.
import { check } from './check.mjs';
import { checkAndroidProject } from './lib/android-project.mjs';
import { build } from './lib/build.mjs';
import { browserTests } from './lib/e2e.mjs';
import { installBrowser, installPackages } from './lib/install.mjs';
import { run, tool } from './lib/run.mjs';

async function unitTests() {
  const { code, output } = await run(process.execPath, [tool('jest', 'bin/jest.js'), '--maxWorkers=4'], {
    capture: true,
  });
  const line = /^Tests:.*$/m.exec(output)?.[0] ?? '';
  const count = (word) => Number(new RegExp(`(\\d+) ${word}`).exec(line)?.[1] ?? 0);
  console.log(code === 0 ? `ok    unit tests (${count('passed')})` : `FAIL  unit tests\n${output}`);
  // A suite that could not start counts no test, but is a failure all the same.
  return { passed: count('passed'), failed: Math.max(count('failed'), code === 0 ? 0 : 1) };
}

async function androidBundle() {
  try {
    await build('android');
    console.log('ok    Android bundle');
    return { passed: 1, failed: 0 };
  } catch (error) {
    console.log(`FAIL  Android bundle\n${error.message}`);
    return { passed: 0, failed: 1 };
  }
}

async function androidProject() {
  const faults = await checkAndroidProject().catch((error) => [error.message]);
  console.log(faults.length ? `FAIL  Android project\n${faults.join('\n')}` : 'ok    Android project');
  return { passed: faults.length ? 0 : 1, failed: faults.length ? 1 : 0 };
}

const results = [];
try {
  await installPackages();
  await installBrowser();
  const web = build('web');
  web.catch(() => {});
  // The browser tests measure waits, so the other heavy work is done before they start.
  results.push(
    ...(await Promise.all([check(), unitTests(), androidProject(), web.then(androidBundle, androidBundle)])),
  );
  results.push(await browserTests(await web));
} catch (error) {
  console.error(error.message);
  results.push({ passed: 0, failed: 1 });
}
const sum = (key) => results.reduce((total, result) => total + result[key], 0);
console.log(`\n${sum('passed')} passed, ${sum('failed')} failed`);
process.exit(sum('failed') ? 1 : 0);
