import { PASSWORD } from '../server/seed/texts';
import { expect, test } from './fixtures';

test('sign in shows four tabs', async ({ app }) => {
  await expect(app.getByText('Welcome')).toBeVisible();
  await app.evaluate((password) => globalThis.appTesting?.signIn('anna', password), PASSWORD);
  for (const tab of [0, 1, 2, 3]) await expect(app.getByTestId(`tab-${tab}`)).toBeVisible();
  await app.screenshot({ path: '/tmp/r/tabs.png' });
  await app.reload();
  await expect(app.getByTestId('tab-0')).toBeVisible();
});
