import type { Page } from '@playwright/test';
import { sid } from '../server/ids';
import en from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { pressFor, secondPerson, seen, signIn } from './helpers';

const WORDS = 'Everybody talks all day, and in the evening there is a museum full of things that we made.';

/** Chooses one value from the sheet of a question. */
async function pick(page: Page, question: string, value: string): Promise<void> {
  await seen(page, `pick-${question}`).click();
  await page.getByRole('button', { name: value, exact: true }).click();
  await expect(seen(page, `pick-${question}`)).toContainText(value);
}

test('somebody who has left a company rates it, and others read the review without a name', async ({
  app,
  browser,
  server,
}) => {
  await signIn(app, 'carl');
  await seen(app, 'review-prompt').getByRole('button').click();
  await seen(app, 'company-search').fill('osk');
  await seen(app, `company-${sid('team', 'oskelle')}`).click();
  await app.getByRole('button', { name: en['company.rate'] }).click();
  const confirm = app.getByRole('button', { name: en.confirm });
  await confirm.click();
  await expect(app.getByText(en['mobile.routes.former.employee.year.label']).last()).toBeVisible();
  await pick(app, 'resignation_date', String(new Date().getFullYear() - 1));
  await pick(app, 'duration', '1-3 years');
  await pick(app, 'division', 'Design');
  await pick(app, 'resignation_reason', 'Other');
  await pressFor(confirm, seen(app, 'star-4'));

  // The way back shows what was answered, the way on asks again.
  await seen(app, 'star-2').click();
  await seen(app, 'rate-next').click();
  await expect(app.getByText(en['mobile.rate.as.point'])).toBeVisible();
  await seen(app, 'rate-back').click();
  await expect(app.getByText(en['mobile.rate.career_vote.val2'])).toBeVisible();
  const rate = async () => {
    for (let step = 0; step < 5; step++) {
      await seen(app, 'star-4').click();
      await seen(app, 'rate-next').click();
    }
  };
  await rate();
  await seen(app, 'review-title').fill('Loud but fun');
  await seen(app, 'review-description').fill(WORDS);
  await app.keyboard.press('Escape');
  await expect(seen(app, 'review-description')).toHaveValue(WORDS);
  // Whoever goes back to their answers finds the words again.
  await seen(app, 'back').click();
  await pressFor(confirm, seen(app, 'star-4'));
  await rate();
  await expect(seen(app, 'review-description')).toHaveValue(WORDS);
  await server.fail({ method: 'POST', path: '/teams/*/ratings', status: 500, message: 'Out of order.', times: 1 });
  await seen(app, 'send-rating').click();
  await expect(app.getByText('Out of order.')).toBeVisible();
  await expect(seen(app, 'review-description')).toHaveValue(WORDS);
  await seen(app, 'send-rating').click();
  await expect(seen(app, 'company-review').first()).toContainText('Loud but fun');
  await expect(app.getByRole('button', { name: en['company.rate'] })).toHaveCount(0);

  const anna = await secondPerson(browser, server.url, 'anna');
  const review = seen(anna, /^bulletin-[a-z0-9]{26}$/).filter({ hasText: 'Loud but fun' });
  await expect(review).toContainText(en['company.employee_type.former']);
  await expect(review).not.toContainText('reviewer');
  await review.getByTestId('reviewed-company').click();
  const helpful = seen(anna, 'review-helpful').first();
  await helpful.click();
  await expect(helpful).toContainText('Helpful (1)');
  await anna.context().close();
});

test('people read the board of their own company on its page', async ({ app }) => {
  await signIn(app);
  await seen(app, 'my-company').click();
  await expect(app.getByText('New shifts in the north depot').filter({ visible: true })).toBeVisible();
  await app.getByRole('tab', { name: en['mobile.routes.company.about'] }).click();
  await expect(seen(app, 'company-review')).toHaveCount(1);
  await app.getByRole('button', { name: en['company.rate.show_all'] }).click();
  await expect(seen(app, 'company-review')).toHaveCount(3);
  await app.getByRole('button', { name: en['mobile.company.profile'] }).click();
  await expect(seen(app, 'web-page')).toBeVisible();
});
